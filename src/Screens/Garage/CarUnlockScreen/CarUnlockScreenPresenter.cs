using Vantra;

namespace QVX.UI;

public sealed class CarUnlockScreenPresenter : Presenter<CarUnlockScreenModel>
{
    private bool _isPlayableDirectorStopped;

    public override Task UpdateModel()
    {
        Model.CurrentCar = Services.Player.CurrentCar;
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

    public void OnContinueButton() => GarageDeepLink.CleanAndGoToMain().Forget();
}
