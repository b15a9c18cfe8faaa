using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The answers of the player who opens the betting: raise in gems or in coins, or race for the entry stakes.</summary>
public sealed class PvpDuelsFirstBetBlockView : UiComponent
{
    private PvpDuelsBetControlView _betHardCurrencyControl = null!;

    public PvpDuelsBetControlView RaiseSoftCurrencyControl { get; private set; } = null!;
    public PvpDuelsBetControlView RaceCurrentBetControl { get; private set; } = null!;

    public SceneObject Build(string name) => BetBlock.Build(name, this,
        _betHardCurrencyControl = new() { MinValueHeaderTextKey = "lbl_duel_raise_gems", ActionKey = "lbl_duel_raise_btn" },
        RaiseSoftCurrencyControl = new() { MinValueHeaderTextKey = "lbl_duel_raise_coins", ActionKey = "lbl_duel_raise_btn" },
        RaceCurrentBetControl = new() { MinValueHeaderTextKey = "lbl_duel_leave_it", ActionKey = "lbl_quick_race", IsMain = true });

    public void Init(PvpDuelsMatchingScreenPresenter presenter)
    {
        _betHardCurrencyControl.OnActionButtonClicked += presenter.OnBetHardCurrency;
        RaiseSoftCurrencyControl.OnActionButtonClicked += presenter.OnRaiseSoftCurrencyBet;
        RaceCurrentBetControl.OnActionButtonClicked += _ => presenter.OnDeclineCallAndStartRace();
    }

    /// <summary>Called once per turn: another repaint would overwrite the amounts that the player has set.</summary>
    public void Repaint(PvpDuelsMatchingScreenModel model)
    {
        Object.SetActive(model.CurrentState == ScreenState.FistBet);
        if (model is not { CurrentState: ScreenState.FistBet, Table: { } table }) return;
        _betHardCurrencyControl.SetRange(table.MaxHardStake, DuelTable.MinimumGems);
        RaiseSoftCurrencyControl.SetRange(table.MaxSoftStake, table.MinimumStakeAmount);
        RaceCurrentBetControl.SetAmount(table.PreviousStakeItem);
        UserInterface.Current.Select(RaceCurrentBetControl.ActionButton);
    }
}
