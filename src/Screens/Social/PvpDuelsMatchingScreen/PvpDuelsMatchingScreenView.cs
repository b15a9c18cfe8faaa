using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class PvpDuelsMatchingScreenView : ScreenView<PvpDuelsMatchingScreenModel>
{
    private PvpDuelsMatchingScreenPresenter _presenter = null!;

    [Authored] public required DuelStage Stage { get; init; }

    /// <summary>Above the bank; the stage's own clock is that of the search.</summary>
    [Authored] public required PvpDuelsTimersSwitch TurnTimersSwitch { get; init; }
    [Authored] public required SceneObject Bank { get; init; }
    [Authored] public required UIPrice CurrentBank { get; init; }

    /// <summary>What both have put in first, while it is new.</summary>
    [Authored] public required SceneObject Sum { get; init; }
    [Authored] public List<UIPrice> EntryStakes { get; init; } = [];
    [Authored] public required TurnArrow TurnArrow { get; init; }
    [Authored] public required Label TurnText { get; init; }
    [Authored] public required PvpDuelsBetBlockView Bets { get; init; }

    public void Init(PvpDuelsMatchingScreenPresenter presenter)
    {
        _presenter = presenter;
        Stage.BackButton.AddClick(Screens.PopScreen);
        Stage.CancelButton.AddClick(Screens.PopScreen);
    }

    public override void Repaint(PvpDuelsMatchingScreenModel model)
    {
        var isBetting = model.Table is { IsFinished: false } && !model.IsBankNew;
        Bank.SetActive(model.Table is not null);
        Sum.SetActive(model.IsBankNew);
        foreach (var part in (ReadOnlySpan<Component>)[TurnTimersSwitch, TurnArrow, TurnText]) part.Object.SetActive(isBetting);
        if (!isBetting || model.CurrentState == ScreenState.WaitingOpponentBet) Bets.Hide();
        if (model is not { Table: { } table, Opponent: { } rival })
        {
            Stage.ShowSearch(model.TimeStart);
            return;
        }
        Stage.TimersSwitch.Object.SetActive(false);
        Stage.Opponent.ShowRival(rival);
        CurrentBank.DisplayAmount(table.Bank.Item, table.Bank.Amount);
        foreach (var stake in EntryStakes) stake.DisplayAmount(model.EntryStake.Item, model.EntryStake.Amount);
        Stage.ShowWays(model.AllowToExitStakes, isWaiting: table.IsFinished);
        if (isBetting) ShowTurn(model, table, rival.Name);
        else if (table.IsFinished && model.OwnRaise.Amount > 0) ShowAnswer(table.PreviousStakeItem, model.StakeBeforeRaise, rival.Name);
        else Stage.ShowStatus("lbl_duel_found", table.IsFinished ? "lbl_duel_found_desc" : "lbl_duel_found_stakes");
    }

    /// <summary>What the rival has made of the player's raise: the bank alone says it too quietly.</summary>
    private void ShowAnswer(ItemAmount stake, ItemAmount before, string rival)
    {
        Stage.Status.Localize(stake.Equals(before) ? "lbl_duel_left_it" : "lbl_duel_matched", rival, Amounts.Write(stake.Amount));
        Stage.StatusDetail.Localize("lbl_duel_found_desc");
    }

    private void ShowTurn(PvpDuelsMatchingScreenModel model, DuelTable table, string rival)
    {
        var isWaiting = model.CurrentState == ScreenState.WaitingOpponentBet;
        TurnTimersSwitch.StartCountdown(table.TurnEndTime, _presenter.OnStateTimerCompleted);
        TurnArrow.Point(isToPlayer: !isWaiting);
        TurnText.Color = isWaiting ? Style.Rival : model.CurrentState == ScreenState.SecondBet ? Style.Text : Style.Go;
        TurnText.Localize(isWaiting ? "lbl_duel_their_turn" : model.CurrentState == ScreenState.SecondBet ? "lbl_opp_raisedstake" : "lbl_duel_your_turn", rival);
        if (!isWaiting)
        {
            Stage.ShowStatus("", "");
            Bets.Show(model, _presenter);
        }
        else if (model.OwnRaise.Amount > 0)
        {
            Stage.Status.Localize("lbl_duel_raised", Amounts.Write(model.OwnRaise.Amount));
            Stage.StatusDetail.Localize("lbl_duel_raised_desc", rival);
        }
        else
        {
            Stage.ShowStatus("lbl_duel_found", "lbl_duel_found_stakes");
        }
    }
}
