using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The result of a race: places, times and rewards, and the most useful next step.</summary>
public sealed class RaceResultScreen : ScreenPresenter<RaceResultScreen, RaceResultScreenModel, RaceResultScreenView, RaceResultScreenPresenter>
{
    /// <summary>Seconds without focus, so that a late press of the shift key does not press a button.</summary>
    private const double KeylessSeconds = .5;

    private double _shown;
    private bool _acceptsKeys;

    public static Task Open(RaceOutcome outcome)
    {
        GetPresenter().Setup(outcome);
        return Open();
    }

    protected override void OnWake()
    {
        if (!Presenter.Model.IsCalledOff) Services.Tutorial.RunRaceResultTutorial(Presenter.Model.IsWinner);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        (_shown, _acceptsKeys) = (GameTime.UnscaledNow, false);
    }

    protected override void Update()
    {
        if (_acceptsKeys || GameTime.UnscaledNow - _shown < KeylessSeconds) return;
        _acceptsKeys = true;
        UserInterface.Current.Select(View!.Main);
    }

    protected override void GoBack()
    {
        if (_acceptsKeys) Presenter.OnNextButton();
    }

    [Address("Screens/RaceResultScreen")]
    private static SceneObject Template() => new RaceResultScreen().Build(new RaceResultScreenView());
}
