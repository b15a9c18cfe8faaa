using QVX.Cloud.Shared.Data;
using QVX.Tutorial;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Presents a car that the player has just received. The button to continue appears afterwards.</summary>
public sealed class CarUnlockScreen : ScreenPresenter<CarUnlockScreen, CarUnlockScreenModel, CarUnlockScreenView, CarUnlockScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    protected override void OnWake()
    {
        View!.Continue.Object.SetActive(false);
    }

    protected override void OnDisable()
    {
        Presenter.OnDisableScreen();
        View!.Continue.Object.SetActive(false);
        base.OnDisable();
    }

    [Address("Screens/CarUnlockScreen")]
    private static SceneObject Template() =>
        new CarUnlockScreen { Options = { AdditiveScene = SceneLoader.UnlockSceneName, DontBlockInputOnShowAnimation = true, DontProceedBackButton = true } }.Build(new CarUnlockScreenView());
}

public sealed class CarUnlockScreenModel
{
    /// <summary>Null for a player without one.</summary>
    public CarStateObject? CurrentCar { get; set; }
    public bool CanShowContinueButton { get; set; }
}

public sealed class CarUnlockScreenPresenter : Presenter<CarUnlockScreenModel>
{
    private bool _isPlayableDirectorStopped, _isLeaving;

    public override Task UpdateModel()
    {
        Model.CurrentCar = Services.User.CurrentCar;
        Model.CanShowContinueButton = _isPlayableDirectorStopped;
        return Task.CompletedTask;
    }

    public void OnDisableScreen() => _isPlayableDirectorStopped = false;

    /// <summary>Called when the presentation has ended.</summary>
    public void OnPlayableDirectorStopped()
    {
        _isPlayableDirectorStopped = true;
        CarUnlockScreen.Screen.StartRepaintAsync();
    }

    public void OnContinueButton() => GoHome().Forget();

    /// <summary>Runs the tutorial step for the first car, then goes home.</summary>
    private async Task GoHome()
    {
        if (_isLeaving) return;
        _isLeaving = true;
        try
        {
            await Services.Tutorial.RunStep(CustomTriggerId.FirstCarBought);
            await Services.Navigator.CleanAndGoToMain();
        }
        finally
        {
            _isLeaving = false;
        }
    }
}

public sealed class CarUnlockScreenView : ScreenView<CarUnlockScreenModel, CarUnlockScreenPresenter>
{
    /// <summary>Seconds before the card appears, while the camera circles the car.</summary>
    private const float CarAlone = .9f;

    private readonly NewCarCard _card = new();

    public Button Continue { get; } = new() { Role = Style.Primary };

    protected override SceneObject Build() => new("NewCar")
    {
        this,
        Motion.ShowAndHide(.16f, Motion.Fade("night"), Motion.Slide("new car", new(-32, 0), CarAlone)),
        Grouped(ScreenVignette.Build(left: .92f, leftWidth: 1100, right: 0)), Grouped(_card.Build()),
        new SceneObject("continue")
        {
            Place.MainButton, Continue.AddClick(Presenter.OnContinueButton), new Localized("lbl_continue_btn"),
            new Hotkey { Key = Key.Escape, PadButton = PadButton.East },
        },
    };

    public override void Repaint(CarUnlockScreenModel model)
    {
        _card.Object.SetActive(model.CurrentCar is not null);
        if (model.CurrentCar is { } car) _card.Show(car);
        if (Continue.Object.ActiveSelf == model.CanShowContinueButton) return;
        Continue.Object.SetActive(model.CanShowContinueButton);
        if (model.CanShowContinueButton) UserInterface.Current.Select(Continue);
    }

    private static SceneObject Grouped(SceneObject part)
    {
        part.Add(new UiGroup());
        return part;
    }
}
