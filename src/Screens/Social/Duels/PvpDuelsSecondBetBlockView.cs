using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The answers to the rival's raise: race for what was in the bank before, raise further, or match it.</summary>
public sealed class PvpDuelsSecondBetBlockView : UiComponent
{
    private PvpDuelsBetControlView _raceWithPreviousBet = null!;
    private readonly Label _secondPlayerRaisedStakeText = new() { Role = Style.RowTitle, Align = Align.Center, Wraps = true, HasMarkup = false };

    public PvpDuelsBetControlView RaiseBetControl { get; private set; } = null!;
    public PvpDuelsBetControlView CallAndRaceWithCurrentBet { get; private set; } = null!;

    public SceneObject Build(string name) => BetBlock.Build(name, this,
        _raceWithPreviousBet = new() { MinValueHeaderTextKey = "lbl_duel_leave_it", ActionKey = "lbl_quick_race" },
        RaiseBetControl = new() { MinValueHeaderTextKey = "lbl_duel_raise_further", ActionKey = "lbl_duel_raise_btn" },
        CallAndRaceWithCurrentBet = new() { MinValueHeaderTextKey = "lbl_duel_match", ActionKey = "lbl_duel_match_btn", IsMain = true })
        .With(new SceneObject("who raised") { Place.At(452, -132, 436, 72), _secondPlayerRaisedStakeText, new Localized() });

    public void Init(PvpDuelsMatchingScreenPresenter presenter)
    {
        _raceWithPreviousBet.OnActionButtonClicked += _ => presenter.OnRacePreviousBet();
        RaiseBetControl.OnActionButtonClicked += presenter.OnRaiseCurrentBet;
        CallAndRaceWithCurrentBet.OnActionButtonClicked += _ => presenter.OnCallAndRaceCurrentBet();
    }

    /// <summary>Called once per turn: another repaint would overwrite the amounts that the player has set.</summary>
    public void Repaint(PvpDuelsMatchingScreenModel model)
    {
        Object.SetActive(model.CurrentState == ScreenState.SecondBet);
        if (model is not { CurrentState: ScreenState.SecondBet, Table: { } table }) return;
        _raceWithPreviousBet.SetAmount(table.PreviousStakeItem);
        RaiseBetControl.SetRange(table.IsHardCurrencyStake ? table.MaxHardStake : table.MaxSoftStake, table.MinimumStakeAmount);
        CallAndRaceWithCurrentBet.SetAmount(table.CurrentStakeItem);
        _secondPlayerRaisedStakeText.Localize("lbl_opp_raisedstake", model.Opponent?.Name);
        UserInterface.Current.Select(CallAndRaceWithCurrentBet.ActionButton);
    }
}
