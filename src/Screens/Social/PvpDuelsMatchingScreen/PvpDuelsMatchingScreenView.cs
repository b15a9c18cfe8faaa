using QVX.SerializationData.Items;
using QVX.UI.States;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows one state after the other: each goes before the next comes, however fast the match goes on.</summary>
public sealed class PvpDuelsMatchingScreenView : ScreenView<PvpDuelsMatchingScreenModel>, IUIScreenStatesContext
{
    private readonly Dictionary<ScreenState, PvpDuelsScreenState> _screenStates = [];
    private PvpDuelsMatchingScreenPresenter _presenter = null!;
    private PvpDuelsMatchingScreenModel? _model;
    private PvpDuelsScreenState? _currentState;
    private (ScreenState State, int Turn) _shown;
    private bool _isChanging;
    private int _visit;

    [Authored] public required DuelStage Stage { get; init; }
    [Authored] public required Planimator StatesAnimator { get; init; }
    [Authored] public required SceneObject Bank { get; init; }
    [Authored] public required UIPrice CurrentBank { get; init; }

    /// <summary>What both put in first, as it comes into the bank.</summary>
    [Authored] public List<UIPrice> EntryStakes { get; init; } = [];
    [Authored] public required SceneObject PlayerTurnArrow { get; init; }
    [Authored] public required SceneObject OpponentTurnArrow { get; init; }
    [Authored] public required Label TurnText { get; init; }
    [Authored] public required PvpDuelsFirstBetBlockView FirstBetsBlock { get; init; }
    [Authored] public required PvpDuelsSecondBetBlockView SecondBetsBlock { get; init; }

    public SceneObject OpponentInfoObject => Stage.Opponent.Info;
    public SceneObject OpponentTiersInfo => Stage.Opponent.Tiers;
    public PvpDuelsRandomCarRotator RandomCarRotator => Stage.Opponent.RandomCarRotator!;
    public PvpDuelsTimersSwitch TimersSwitch => Stage.TimersSwitch;

    /// <summary>A bet in a turn of its own may be one of the same kind.</summary>
    private (ScreenState, int) Wanted => (_model!.CurrentState, _model.CurrentState == ScreenState.SecondBet ? _model.Table!.Turn : 0);

    public void Init(PvpDuelsMatchingScreenPresenter presenter)
    {
        _presenter = presenter;
        _screenStates[ScreenState.OpponentSearching] = new PvpDuelsSearchingState(this);
        _screenStates[ScreenState.FistBet] = new PvpDuelsFirstBetState(this);
        _screenStates[ScreenState.WaitingOpponentBet] = new PvpDuelsWaitingOpponentBetState(this);
        _screenStates[ScreenState.SecondBet] = new PvpDuelsSecondBetState(this);
        FirstBetsBlock.Init(presenter);
        SecondBetsBlock.Init(presenter);
        Stage.BackButton.AddClick(Screens.PopScreen);
        Stage.CancelButton.AddClick(Screens.PopScreen);
    }

    public override void Repaint(PvpDuelsMatchingScreenModel model)
    {
        _model = model;
        Bank.SetActive(model.Table is not null);
        if (model.Table is not { } table)
        {
            Stage.ShowSearch();
            return;
        }
        CurrentBank.DisplayAmount(table.Bank.Item, table.Bank.Amount);
        foreach (var stake in EntryStakes) stake.DisplayAmount(model.EntryStake.Item, model.EntryStake.Amount);
        Stage.ShowWays(model.AllowToExitStakes, isWaiting: table.IsFinished);
        if (!_isChanging && _shown == Wanted) RepaintState();
    }

    public void StartStateCountdown()
    {
        if (_model?.Table is { } table) TimersSwitch.StartCountdown(table.TurnEndTime, _presenter.OnStateTimerCompleted);
    }

    public void ShowOpponentInfo()
    {
        if (_model?.Opponent is { } rival) Stage.Opponent.ShowRival(rival);
    }

    /// <summary>Not from the repaint: the first one comes before the screen is there.</summary>
    protected override void Update()
    {
        if (!_isChanging && _model is not null && _shown != Wanted) SetState().Forget();
    }

    protected override void OnDisable()
    {
        _visit++;
        (_currentState, _shown, _isChanging) = (null, default, false);
    }

    private async Task SetState()
    {
        _isChanging = true;
        var visit = _visit;
        SetAnswersUsable(false);
        if (_currentState is PvpDuelsSearchingState) Stage.ShowStatus("lbl_duel_found", "lbl_duel_found_stakes");
        if (_currentState is not null) await _currentState.ExitState();
        if (visit != _visit) return;
        (_shown, _currentState, _isChanging) = (Wanted, _screenStates[_model!.CurrentState], false); // the match may have gone on meanwhile
        _currentState.EnterState();
        SetAnswersUsable(true);
        FirstBetsBlock.Repaint(_model);
        SecondBetsBlock.Repaint(_model);
        RepaintState();
    }

    private void SetAnswersUsable(bool areUsable)
    {
        FirstBetsBlock.SetUsable(areUsable);
        SecondBetsBlock.SetUsable(areUsable);
    }

    /// <summary>What is said in the present state.</summary>
    private void RepaintState()
    {
        var (model, table, rival) = (_model!, _model!.Table, _model.Opponent?.Name ?? "");
        var isBetting = table is { IsFinished: false };
        TurnText.Object.SetActive(isBetting && model.CurrentState != ScreenState.SecondBet);
        if (table is null) return;
        TimersSwitch.Object.SetActive(isBetting);
        if (!isBetting)
        {
            OpponentTurnArrow.SetActive(false);
            if (model.OwnRaise.Amount > 0) ShowAnswer(table.PreviousStakeItem, model.StakeBeforeRaise, rival);
            else Stage.ShowStatus("lbl_duel_found", "lbl_duel_found_desc");
            return;
        }
        StartStateCountdown();
        var isWaiting = model.CurrentState == ScreenState.WaitingOpponentBet;
        TurnText.Color = isWaiting ? Style.Rival : Style.Go;
        TurnText.Localize(isWaiting ? "lbl_duel_their_turn" : "lbl_duel_your_turn", rival);
        if (!isWaiting)
        {
            Stage.ShowStatus("", "");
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

    /// <summary>What the rival has made of the player's raise: the bank alone says it too quietly.</summary>
    private void ShowAnswer(ItemAmount stake, ItemAmount before, string rival)
    {
        Stage.Status.Localize(stake.Equals(before) ? "lbl_duel_left_it" : "lbl_duel_matched", rival, Amounts.Write(stake.Amount));
        Stage.StatusDetail.Localize("lbl_duel_found_desc");
    }
}
