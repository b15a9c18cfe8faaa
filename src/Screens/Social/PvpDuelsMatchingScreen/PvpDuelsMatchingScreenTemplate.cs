using QVX.UI.InventoryAmount;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class PvpDuelsMatchingScreenTemplate
{
    [Address("Screens/PvpDuelsMatchingScreen")]
    private static SceneObject Build()
    {
        DuelStage stage = new();
        PvpDuelsTimersSwitch clock = new();
        UIPrice bank = new(), own = new(), other = new();
        TurnArrow arrow = new();
        Label turn = new() { Role = Style.RowTitle, Align = Align.Center, Wraps = true, HasMarkup = false };
        PvpDuelsBetBlockView bets = new();
        var clockPart = clock.Build(Place.OnScreen(872, 144, 176, 176));
        clockPart.Name = "turn clock";
        SceneObject bankPanel = new("bank")
        {
            Place.OnScreen(742, 344, 436, 136), new Panel(),
            new SceneObject("caption")
            {
                Place.At(0, 18, 380, 30, Align.TopCenter), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.Center },
                new Localized("lbl_duel_bank"),
            },
            bank.Build(Place.At(0, 50, 400, 76, Align.TopCenter), Style.Figure with { Size = 56 }, Align.Center),
        };
        SceneObject sum = new("sum")
        {
            Place.OnScreen(742, 500, 436, 56), new Row { Spacing = 28, Align = Align.Center }, own.Build(Place.Size(), Style.Amount),
            new SceneObject("plus") { Place.Size(28, 28), new Image { Sprite = Icon.Plus, Color = Style.SecondText } }, other.Build(Place.Size(), Style.Amount),
        };
        return Motion.Screen(stage.Build(new("DuelForStakesMatching")
        {
            new PvpDuelsMatchingScreen { Options = { AdditiveScene = SceneLoader.DuelSceneName } },
            new PvpDuelsMatchingScreenView
            {
                Stage = stage, TurnTimersSwitch = clock, Bank = bankPanel, CurrentBank = bank, Sum = sum, EntryStakes = [own, other], TurnArrow = arrow,
                TurnText = turn, Bets = bets,
            },
        }, "mode_stakes").With(
            clockPart, bankPanel, sum, arrow.Build(Place.OnScreen(888, 504, 144, 56)),
            new SceneObject("whose turn") { Place.OnScreen(742, 580, 436, 72), turn, new Localized() }, bets.Build(),
            Holding("soft", 1456, 216), Holding("hard", 1688, 168)));
    }

    private static SceneObject Holding(string item, float x, float width)
    {
        var holding = new InventoryAmountItem { ItemName = item }.Build(Place.OnScreen(x, 32, width, 48));
        holding.Name = item;
        return holding;
    }
}
