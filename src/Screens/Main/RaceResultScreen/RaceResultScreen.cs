using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Who has won, by how much, what it has earned, and what helps next.</summary>
public sealed class RaceResultScreen : ScreenPresenter<RaceResultScreen, RaceResultScreenModel, RaceResultScreenView, RaceResultScreenPresenter>
{
    /// <summary>Whoever is still pressing the shift key must not press a button with it.</summary>
    private const double KeylessSeconds = .5;

    private double _shown;
    private bool _isAwake;

    public static Task Open(RaceOutcome outcome)
    {
        GetPresenter().Setup(outcome);
        return Open();
    }

    protected override void OnWake()
    {
        if (!Presenter.Model.IsCalledOff) Services.Tutorial.RunRaceResultTutorial(Presenter.Model.IsWinner);
    }

    protected override Task AsyncActivate() => RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        (_shown, _isAwake) = (GameTime.UnscaledNow, false);
    }

    protected override void Update()
    {
        if (_isAwake || GameTime.UnscaledNow - _shown < KeylessSeconds) return;
        _isAwake = true;
        Interface.Current.Select(View!.Main);
    }

    protected override void GoBack()
    {
        if (_isAwake) Presenter.OnNextButton();
    }

    [Address("Screens/RaceResultScreen")]
    private static SceneObject Template() => new RaceResultScreen().Build(new RaceResultScreenView());
}
