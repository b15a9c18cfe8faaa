using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The three answers of a turn. The lime one goes on to the race at the present stake.</summary>
public sealed class PvpDuelsBetBlockView : UiComponent
{
    private const string ShowAnim = "ShowBets";

    private (ScreenState State, int Turn) _shown;

    [Authored] public PvpDuelsBetControlView First { get; private set; } = null!;
    [Authored] public PvpDuelsBetControlView Second { get; private set; } = null!;
    [Authored] public PvpDuelsBetControlView Last { get; private set; } = null!;
    [Authored] public Planimator Movement { get; private set; } = null!;

    public SceneObject Build()
    {
        (First, Second, Last) = (new(), new(), new());
        Movement = new()
        {
            States =
            {
                Motion.State(ShowAnim, Motion.Slide("first", new(0, -32)), Motion.Slide("second", new(0, -32), .04f), Motion.Slide("last", new(0, -32), .08f)),
            },
        };
        SceneObject[] bets = [First.Build("first", Place.At(0, 0, 436, 304)), Second.Build("second", Place.At(452, 0, 436, 304)),
            Last.Build("last", Place.At(904, 0, 436, 304))];
        foreach (var bet in bets) bet.Add(new UiGroup());
        return new SceneObject("bets", active: false) { Place.OnScreen(290, 712, 1340, 304), this, Movement }.With(bets);
    }

    public void Hide()
    {
        Object.SetActive(false);
        _shown = default;
    }

    /// <summary>A turn that is shown already keeps the amounts that the player has set.</summary>
    public void Show(PvpDuelsMatchingScreenModel model, PvpDuelsMatchingScreenPresenter presenter)
    {
        var table = model.Table!;
        if (_shown == (model.CurrentState, table.Turn)) return;
        _shown = (model.CurrentState, table.Turn);
        Object.SetActive(true);
        if (model.CurrentState == ScreenState.FistBet)
        {
            First.ShowRaise("lbl_duel_raise_gems", table.MaxHardStake, DuelTable.MinimumGems, presenter.OnBetHardCurrency);
            Second.ShowRaise("lbl_duel_raise_coins", table.MaxSoftStake, table.MinimumStakeAmount, presenter.OnRaiseSoftCurrencyBet);
            Last.ShowStake("lbl_duel_leave_it", table.PreviousStakeItem, "lbl_quick_race", isMain: true, presenter.OnDeclineCallAndStartRace);
        }
        else
        {
            var most = table.IsHardCurrencyStake ? table.MaxHardStake : table.MaxSoftStake;
            First.ShowStake("lbl_duel_leave_it", table.PreviousStakeItem, "lbl_quick_race", isMain: false, presenter.OnRacePreviousBet);
            Second.ShowRaise("lbl_duel_raise_further", most, table.MinimumStakeAmount, presenter.OnRaiseCurrentBet);
            Last.ShowStake("lbl_duel_match", table.CurrentStakeItem, "lbl_duel_match_btn", isMain: true, presenter.OnCallAndRaceCurrentBet);
        }
        Movement.Play(ShowAnim);
        GameLoop.Current.Part<Interface>().Select(Last.ActionButton);
    }
}
