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
            await Wait.Until(static () => Services.RaceEvents.RunningRace is null && !Preloader.Exist() && !RaceEvents.IsDuelPending); // a race may be loading
            await MsgPopup.OpenMsg(TypeMsg.NeedReload);
            await Services.Navigator.CleanAndGoToLogin(switchAccount: false);
            await Services.User.ReloadUser();
        }
        finally
        {
            _isOpen = false;
        }
    }
}
