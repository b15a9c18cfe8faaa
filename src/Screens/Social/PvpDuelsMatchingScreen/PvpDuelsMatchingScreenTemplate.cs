/*
 * Builds the object tree of the duel screen in code: a stage, the bank, the sum of the entry
 * stakes, the turn display and two blocks of bets. Build hands the parts that change later to the
 * view, and States supplies the animations between the betting states. The two are tied together
 * by object names, since the clips address "clock", "bank", "sum" and "turn" as strings.
 */
using QVX.UI.InventoryAmount;
using QVX.UI.States;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class PvpDuelsMatchingScreenTemplate
{
    /// <summary>
    /// Each name is used twice, for building a block and for the clip that shows it, so both uses
    /// must keep the same string.
    /// </summary>
    private const string First = "first bets", Second = "second bets";

    /// <summary>How far above the middle the clock of a turn stands: below it lies the bank.</summary>
    private const float ClockShift = 172;

    [Address("Screens/PvpDuelsMatchingScreen")]
    private static SceneObject Build()
    {
        DuelStage stage = new();
        UIPrice bank = new(), own = new(), other = new();
        TurnArrow player = new() { IsToPlayer = true }, opponent = new() { IsToPlayer = false };
        Label turn = new() { Role = Style.RowTitle, Align = Align.Center, Wraps = true, HasMarkup = false };
        PvpDuelsFirstBetBlockView first = new();
        PvpDuelsSecondBetBlockView second = new();
        SceneObject bankPanel = new("bank")
        {
            Place.OnScreen(742, 344, 436, 136), new UiGroup(), new Panel(),
            new SceneObject("caption")
            {
                Place.At(0, 18, 380, 30, Align.TopCenter), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.Center },
                new Localized("lbl_duel_bank"),
            },
            bank.Build(Place.At(0, 50, 400, 76, Align.TopCenter), Style.Figure with { Size = 56 }, Align.Center),
        };
        // Starts inactive; the step curve of ShowBankAnim switches it on. It spans 500 to 556
        // vertically, nearly the same strip as the arrows at 504 to 560.
        SceneObject sum = new("sum", active: false)
        {
            Place.OnScreen(742, 500, 436, 56), new UiGroup(), new Row { Spacing = 28, Align = Align.Center }, own.Build(Place.Size(), Style.Amount),
            new SceneObject("plus") { Place.Size(28, 28), new Image { Sprite = Icon.Plus, Color = Style.SecondText } }, other.Build(Place.Size(), Style.Amount),
        };
        // Both arrows have the same rectangle, so they would cover each other if shown together.
        // Its middle, 888 + 144 / 2 = 960, is also that of the bank, 742 + 436 / 2.
        var arrows = (Player: player.Build("player's turn", Place.OnScreen(888, 504, 144, 56)), Opponent: opponent.Build("rival's turn", Place.OnScreen(888, 504, 144, 56)));
        var screen = stage.Build(new("DuelForStakesMatching"), "mode_stakes");
        var animator = States();
        stage.Middle.Add(animator);
        stage.Middle.With(bankPanel, sum,
            new SceneObject("turn") { Place.Fill(), new UiGroup(), new SceneObject("whose turn") { Place.OnScreen(742, 580, 436, 72), turn, new Localized() } }
                .With(arrows.Player, arrows.Opponent),
            first.Build(First), second.Build(Second));
        screen.Add(new PvpDuelsMatchingScreen { Options = { AdditiveScene = SceneLoader.DuelSceneName } });
        screen.Add(new PvpDuelsMatchingScreenView
        {
            Stage = stage, StatesAnimator = animator, Bank = bankPanel, CurrentBank = bank, EntryStakes = [own, other], PlayerTurnArrow = arrows.Player,
            OpponentTurnArrow = arrows.Opponent, TurnText = turn, FirstBetsBlock = first, SecondBetsBlock = second,
        });
        return Motion.Screen(screen.With(Holding("soft", 1456, 216), Holding("hard", 1688, 168)));
    }

    private static Planimator States()
    {
        // The step curve of the sum holds the value 1 from 0 to its last key at 1.8 seconds, long
        // after the .42 given for the move of the clock.
        const float bankSeconds = 1.8f, hideSeconds = .16f;
        // Holds the clock where ShowBankAnim leaves it. A betting state without this curve would
        // not itself keep the clock clear of the bank.
        ClipCurve[] raised = [new("clock", Animated.ShiftY, Curve.Constant(ClockShift))];
        // Each betting state is kept in a variable because its hiding animation is the same clip
        // reversed, so a change to the showing changes the hiding too.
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

    /// <summary>
    /// The x values and widths belong together: the first holding ends at 1456 + 216 = 1672, which
    /// leaves a gap of 16 before the second at 1688.
    /// </summary>
    private static SceneObject Holding(string item, float x, float width)
    {
        var holding = new InventoryAmountItem { ItemName = item }.Build(Place.OnScreen(x, 32, width, 48));
        holding.Name = item;
        return holding;
    }
}
