using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>Asks the player to sign in again after their tokens have changed outside the game. Shown once, however many changes there were.</summary>
internal sealed class NftReloadPrompt
{
    private bool _isOpen;

    public async Task Show()
    {
        if (_isOpen) return;
        _isOpen = true;
        try
        {
            await Wait.Until(static () => Services.RaceEvents.RunningRace is null && !Preloader.Exist() && !IsInDuel()); // a race may be loading
            await MsgPopup.OpenMsg(TypeMsg.NeedReload);
            await Services.Navigator.CleanAndGoToLogin(switchAccount: false);
            await Services.User.ReloadUser();
        }
        finally
        {
            _isOpen = false;
        }
    }

    /// <summary>Whether the player searches for a rival or bets. The duel would go on without them, and they would lose their stake.</summary>
    private static bool IsInDuel() => Screens.Stack.Any(static screen => screen.Options.AdditiveScene == SceneLoader.DuelSceneName);
}
