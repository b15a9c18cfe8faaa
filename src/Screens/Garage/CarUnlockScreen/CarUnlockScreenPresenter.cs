using QVX.Tutorial;
using Vantra;

namespace QVX.UI;

public sealed class CarUnlockScreenPresenter : Presenter<CarUnlockScreenModel>
{
    private bool _isPlayableDirectorStopped;

    public override Task UpdateModel()
    {
        Model.CurrentCar = Services.User.CurrentCar;
        Model.CanShowContinueButton = _isPlayableDirectorStopped;
        return Task.CompletedTask;
    }

    public void OnDisableScreen() => _isPlayableDirectorStopped = false;

    /// <summary>The car has been shown.</summary>
    public void OnPlayableDirectorStopped()
    {
        _isPlayableDirectorStopped = true;
        CarUnlockScreen.Screen.StartRepaintAsync();
    }

    public void OnContinueButton() => GoHome().Forget();

    /// <summary>Who has seen his first car hears what its seller has to say.</summary>
    private static async Task GoHome()
    {
        await Services.Tutorial.RunStep(CustomTriggerId.FirstCarBought);
        await GarageDeepLink.CleanAndGoToMain();
    }
}
