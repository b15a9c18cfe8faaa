/*
 * Turns the model into what the duel screen shows. Repaint stores the model and refreshes the
 * amounts, while Update compares the wanted state with the shown one and starts SetState when they
 * differ. SetState locks the answers, awaits the exit of the old state, then enters whichever
 * state is wanted by then. Two fields guard this wait: _isChanging holds back a second change, and
 * _visit voids a change during which the screen was disabled. The animator finds its targets by
 * the object names given in Build.
 */
using QVX.SerializationData.Items;
using QVX.UI.InventoryAmount;
using QVX.UI.States;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows one state after the other: each disappears before the next one appears, however fast the match proceeds.</summary>
public sealed class PvpDuelsMatchingScreenView : ScreenView<PvpDuelsMatchingScreenModel, PvpDuelsMatchingScreenPresenter>, IUIScreenStatesContext
{
    /// <summary>
    /// Passed both to the blocks in Build and to their clips in BuildStates; a name changed in one
    /// place only would leave the clip without its target.
    /// </summary>
    private const string First = "first bets", Second = "second bets";

    /// <summary>How far the clock moves up for the turns, to make room for the bank below it.</summary>
    private const float ClockShift = 172;

    private readonly UIPrice _currentBank = new();

    /// <summary>The entry stakes of both players, as they go into the bank.</summary>
    private readonly UIPrice[] _entryStakes = [new(), new()];
    private readonly Label _turnText = new() { Role = Style.RowTitle, Align = Align.Center, Wraps = true, HasMarkup = false };
    /// <summary>
    /// Filled in OnWake. SetState indexes it without a check, so a state that the model can take
    /// needs an entry, or the change ends in an exception.
    /// </summary>
    private readonly Dictionary<ScreenState, PvpDuelsScreenState> _screenStates = [];
    private SceneObject _bank = null!;
    /// <summary>
    /// Null until the first Repaint, which is why Update tests it before it reads Wanted.
    /// </summary>
    private PvpDuelsMatchingScreenModel? _model;
    private PvpDuelsScreenState? _currentState;
    /// <summary>
    /// The value of Wanted when the present state was entered. While it equals Wanted, a repaint
    /// may update the texts directly; otherwise a change of state is due.
    /// </summary>
    private (ScreenState State, int Turn) _shown;
    /// <summary>
    /// True from the start of SetState until the old state has disappeared. Meanwhile Update starts
    /// no other change and Repaint leaves the texts alone.
    /// </summary>
    private bool _isChanging;
    /// <summary>
    /// Counts how often the view was disabled. A change that began at 3 and finds 4 after its wait
    /// belongs to an earlier visit and must stop.
    /// </summary>
    private int _visit;

    public DuelLanesView Lanes { get; } = new();
    public Planimator StatesAnimator { get; } = BuildStates();
    public SceneObject PlayerTurnArrow { get; } = new TurnArrow { IsToPlayer = true }.Build("player's turn", Place.OnScreen(888, 504, 144, 56));
    public SceneObject OpponentTurnArrow { get; } = new TurnArrow { IsToPlayer = false }.Build("rival's turn", Place.OnScreen(888, 504, 144, 56));
    public PvpDuelsFirstBetBlockView FirstBetsBlock { get; } = new();
    public PvpDuelsSecondBetBlockView SecondBetsBlock { get; } = new();

    public SceneObject OpponentInfoObject => Lanes.Opponent.Info;
    public SceneObject OpponentTiersInfo => Lanes.Opponent.Tiers;
    public PvpDuelsRandomCarRotator RandomCarRotator => Lanes.Opponent.RandomCarRotator!;
    public PvpDuelsTimersSwitch TimersSwitch => Lanes.TimersSwitch;

    /// <summary>The state that the match requires. Second bets also differ by their turn, because two of them can follow each other.</summary>
    private (ScreenState, int) Wanted => (_model!.CurrentState, _model.CurrentState == ScreenState.SecondBet ? _model.Table!.Turn : 0);

    protected override SceneObject Build()
    {
        _bank = new("bank")
        {
            Place.OnScreen(742, 344, 436, 136), new UiGroup(), new Panel(),
            new SceneObject("caption")
            {
                Place.At(0, 18, 380, 30, Align.TopCenter), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.Center },
                new Localized("lbl_duel_bank"),
            },
            _currentBank.Build(Place.At(0, 50, 400, 76, Align.TopCenter), Style.Figure with { Size = 56 }, Align.Center),
        };
        // Inactive until ShowBankAnim plays, so the stakes are not seen during the search,
        // although Repaint may already have set their amounts.
        var sum = new SceneObject("sum", active: false)
        {
            Place.OnScreen(742, 500, 436, 56), new UiGroup(), new Row { Spacing = 28, Align = Align.Center }, _entryStakes[0].Build(Place.Size(), Style.Amount),
            new SceneObject("plus") { Place.Size(28, 28), new Image { Sprite = Icon.Plus, Color = Style.SecondText } }, _entryStakes[1].Build(Place.Size(), Style.Amount),
        };
        var screen = Lanes.Build(new("DuelForStakesMatching") { this }, "mode_stakes");
        Lanes.Middle.Add(StatesAnimator);
        Lanes.Middle.With(_bank, sum,
            new SceneObject("turn")
            {
                Place.Fill(), new UiGroup(), new SceneObject("whose turn") { Place.OnScreen(742, 580, 436, 72), _turnText, new Localized() }, PlayerTurnArrow, OpponentTurnArrow,
            },
            FirstBetsBlock.Build(First), SecondBetsBlock.Build(Second));
        return Motion.Screen(screen.With(Holding("soft", 1488, 184), Holding("hard", 1688, 168)));
    }

    protected override void OnWake()
    {
        _screenStates[ScreenState.OpponentSearching] = new PvpDuelsSearchingState(this);
        _screenStates[ScreenState.FistBet] = new PvpDuelsFirstBetState(this);
        _screenStates[ScreenState.WaitingOpponentBet] = new PvpDuelsWaitingOpponentBetState(this);
        _screenStates[ScreenState.SecondBet] = new PvpDuelsSecondBetState(this);
        FirstBetsBlock.Init(Presenter);
        SecondBetsBlock.Init(Presenter);
        Lanes.BackButton.AddClick(Screens.PopScreen);
        Lanes.CancelButton.AddClick(Screens.PopScreen);
    }

    public override void Repaint(PvpDuelsMatchingScreenModel model)
    {
        _model = model;
        // No table means that the search is still on. The amounts are left as they were, since
        // nothing shows them until a table exists.
        if (model.Table is not { } table)
        {
            _bank.SetActive(false);
            Lanes.ShowSearch();
            return;
        }
        _currentBank.DisplayAmount(table.Bank.Item, table.Bank.Amount);
        // Both players pay the same entry stake, so one amount from the model serves both prices.
        foreach (var stake in _entryStakes) stake.DisplayAmount(model.EntryStake.Item, model.EntryStake.Amount);
        Lanes.ShowExitButtons(model.AllowToExitStakes, isWaiting: table.IsFinished);
        // Skipped while a change is running or due, because the texts would then describe a state
        // that is not yet visible. SetState repaints them at its end from the latest model.
        if (!_isChanging && _shown == Wanted) RepaintState();
    }

    /// <summary>
    /// Runs to the end of the turn given by the table, and then lets the presenter decide: it bets
    /// for the player or waits for a lost answer. Without a table there is no turn to count.
    /// </summary>
    public void StartStateCountdown()
    {
        if (_model?.Table is { } table) TimersSwitch.StartCountdown(table.TurnEndTime, Presenter.OnStateTimerCompleted);
    }

    public void ShowOpponentInfo()
    {
        if (_model?.Opponent is { } rival) Lanes.Opponent.ShowRival(rival);
    }

    /// <summary>Not in the repaint, because the first one comes before the screen is open.</summary>
    protected override void Update()
    {
        // Checked every frame, so a change of the model that came during a transition is picked up
        // once that transition is over.
        if (!_isChanging && _model is not null && _shown != Wanted) SetState().Forget();
    }

    /// <summary>
    /// Forgets the state without playing its exit. The next visit then starts with no current
    /// state, and a transition still waiting is voided by the new count.
    /// </summary>
    protected override void OnDisable()
    {
        _visit++;
        (_currentState, _shown, _isChanging) = (null, default, false);
    }

    private async Task SetState()
    {
        _isChanging = true;
        var visit = _visit;
        // Locked before the wait, so that no bet can be clicked in a block that is on its way out.
        SetAnswersUsable(false);
        _bank.SetActive(_model!.Table is not null); // not earlier, or it would be visible for a frame before it slides in
        // The search is left when a table exists, so the rival is announced before the exit
        // animation rather than after it.
        if (_currentState is PvpDuelsSearchingState) Lanes.ShowStatus("lbl_duel_found", "lbl_duel_found_stakes");
        // The first change of a visit has nothing to hide and goes straight on.
        if (_currentState is not null) await _currentState.ExitState();
        // Leaves the fields untouched: OnDisable has already reset them, and a newer visit may be
        // in a transition of its own that relies on them.
        if (visit != _visit) return;
        (_shown, _currentState, _isChanging) = (Wanted, _screenStates[_model!.CurrentState], false); // the match may have gone on meanwhile
        _currentState.EnterState();
        SetAnswersUsable(true);
        // The blocks are repainted here and not in Repaint. Second bets in turn 3 and again in
        // turn 5 still get fresh content, because the turn is part of Wanted and leads through
        // SetState again.
        FirstBetsBlock.Repaint(_model);
        SecondBetsBlock.Repaint(_model);
        RepaintState();
    }

    private void SetAnswersUsable(bool areUsable)
    {
        FirstBetsBlock.SetUsable(areUsable);
        SecondBetsBlock.SetUsable(areUsable);
    }

    /// <summary>Updates the texts of the present state.</summary>
    private void RepaintState()
    {
        var (model, table, rival) = (_model!, _model!.Table, _model.Opponent?.Name ?? "");
        var isBetting = table is { IsFinished: false };
        // Comes before the return for a missing table, so the text is also hidden during the
        // search.
        _turnText.Object.SetActive(isBetting && model.CurrentState != ScreenState.SecondBet);
        if (table is null) return;
        TimersSwitch.Object.SetActive(isBetting);
        // The betting is over: the clock and the rival's arrow go, and the status tells how the
        // rival answered if the player's last bet was a raise.
        if (!isBetting)
        {
            OpponentTurnArrow.SetActive(false);
            if (model.OwnRaise.Amount > 0) ShowAnswer(table.PreviousStakeItem, model.StakeBeforeRaise, rival);
            else Lanes.ShowStatus("lbl_duel_found", "lbl_duel_found_desc");
            return;
        }
        StartStateCountdown();
        var isWaiting = model.CurrentState == ScreenState.WaitingOpponentBet;
        _turnText.Color = isWaiting ? Style.Rival : Style.Go;
        _turnText.Localize(isWaiting ? "lbl_duel_their_turn" : "lbl_duel_your_turn", rival);
        if (!isWaiting)
        {
            // Empties the status, which may still hold the text of the rival's turn.
            Lanes.ShowStatus("", "");
        }
        else if (model.OwnRaise.Amount > 0)
        {
            Lanes.Status.Localize("lbl_duel_raised", Amounts.Format(model.OwnRaise.Amount));
            Lanes.StatusDetail.Localize("lbl_duel_raised_desc", rival);
        }
        else
        {
            Lanes.ShowStatus("lbl_duel_found", "lbl_duel_found_stakes");
        }
    }

    /// <summary>Says how the rival has answered the player's raise, because the change of the bank is easily overlooked.</summary>
    private void ShowAnswer(ItemAmount stake, ItemAmount before, string rival)
    {
        // With 100 put in before the raise, a stake of 100 means that the rival did not match it,
        // while 150 after a raise of 50 means that they did.
        Lanes.Status.Localize(stake.Equals(before) ? "lbl_duel_left_it" : "lbl_duel_matched", rival, Amounts.Format(stake.Amount));
        Lanes.StatusDetail.Localize("lbl_duel_found_desc");
    }

    private static Planimator BuildStates()
    {
        const float bankSeconds = 1.8f, hideSeconds = .16f;
        // The same height at which ShowBankAnim ends, 172, so the clock does not jump when a turn
        // follows the bank.
        ClipCurve[] raised = [new("clock", Animated.ShiftY, Curve.Constant(ClockShift))];
        // The showing clips are stored first because the list below uses each one twice, as it is
        // and reversed with a length of .16 seconds.
        var first = Motion.State(PvpDuelsFirstBetState.ShowFirstBetAnim, raised, Motion.Fade("turn"), BetBlock.Show(First));
        var waiting = Motion.State(PvpDuelsWaitingOpponentBetState.ShowWaitingAnim, raised, Motion.Fade("turn"));
        var second = Motion.State(PvpDuelsSecondBetState.ShowSecondBetAnim, raised, Motion.Fade("turn"), BetBlock.Show(Second));
        return new()
        {
            States =
            {
                Motion.State(PvpDuelsSearchingState.ShowSearchingAnim, Motion.Fade("clock")),
                Motion.State(PvpDuelsSearchingState.ShowBankAnim,
                    [new("clock", Animated.ShiftY, 0, ClockShift, .42f, Ease.Both)], Motion.Slide("bank", new(0, -32), .2f), Motion.Pop("sum", .3f),
                    [ClipCurve.Steps("sum", Animated.Active, (0, 1), (bankSeconds, 1))]),
                first, first.Reversed(PvpDuelsFirstBetState.HideFirstBetAnim, hideSeconds),
                waiting, waiting.Reversed(PvpDuelsWaitingOpponentBetState.HideWaitingAnim, hideSeconds),
                second, second.Reversed(PvpDuelsSecondBetState.HideSecondBetAnim, hideSeconds),
            },
        };
    }

    /// <summary>Without a plus button, because another page would end the search or the duel.</summary>
    private static SceneObject Holding(string item, float x, float width)
    {
        var holding = new InventoryAmountItem { ItemName = item, HasMore = false }.Build(Place.OnScreen(x, 32, width, 48));
        holding.Name = item;
        return holding;
    }
}
