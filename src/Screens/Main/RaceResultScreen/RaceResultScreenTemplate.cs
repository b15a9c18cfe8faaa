using QVX.UI.InventoryRewardItems;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class RaceResultScreenTemplate
{
    private static readonly BoxStyle WornPanel = Style.Panel with { EdgeColor = Style.Bad.WithAlpha(.5f) };

    [Address("Screens/RaceResultScreen")]
    private static SceneObject Build()
    {
        Label caption = new() { Role = Style.Caption, Color = Style.SecondText }, outcome = new() { Role = Style.Outcome }, worn = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
        Label words = new() { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink };
        ParticipantResultView first = new(), second = new();
        RewardItems rewards = new();
        WorldColors world = new();
        Button main = new() { Role = Style.Primary }, restart = new() { Icon = Icon.Repeat }, upgrade = new() { Icon = Icon.Upgrade }, next = new() { EndIcon = Icon.Forward };
        SceneObject falseStart = FalseStart(), wornPanel = Worn(worn);
        SceneObject rewardsCaption = new("rewards caption") { Place.OnScreen(64, 704, 600, 28), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized("lbl_racescr_rewards") };
        return Motion.Screen(new("Result")
        {
            new RaceResultScreen { Options = { DontProceedBackButton = true } },
            new RaceResultScreenView
            {
                Caption = caption, Outcome = outcome, PlaceViews = [first, second], RivalWords = words, FalseStart = falseStart, Worn = wornPanel, WornTitle = worn,
                RewardsCaption = rewardsCaption, RewardItems = rewards, World = world, Main = main, Restart = restart, Upgrade = upgrade, Next = next,
            },
            world,
            NightVeils.Build(left: .92f, leftWidth: 1300, right: 0, top: 0, bottom: .5f),
            new SceneObject("caption") { Place.OnScreen(64, 56, 1200, 32), caption },
            new SceneObject("outcome") { Place.OnScreen(60, 104, 1100, 200), outcome, new Localized() },
            new SceneObject("places") { Place.Fill(), first.Build("first", Place.OnScreen(64, 336, 888, 144, Align.TopLeft)), second.Build("second", Place.OnScreen(64, 496, 888, 144, Align.TopLeft)) },
            new SceneObject("rival's words") { Place.OnScreen(200, 644, 752, 36), words },
            falseStart, wornPanel, rewardsCaption,
            rewards.Build(Place.OnScreen(64, 744, 1340, 160)),
            new SceneObject("ways")
            {
                Place.OnScreen(73, 928, 1240, 88), new Row { Spacing = 34 },
                Way("again", restart, "lbl_quick_again"), Way("upgrade", upgrade, LocalizationKey.Upgrade), Way("next", next, "lbl_next_btn"),
            },
            new SceneObject("main") { Place.OnScreen(1433, 888, 410, 128), main, new Localized() },
        });
    }

    private static SceneObject Way(string name, Button button, string text) => new(name) { Place.Size(height: 88), button, new Localized(text) };

    private static SceneObject FalseStart() => new("false start", active: false)
    {
        Place.OnScreen(64, 336, 888, 144, Align.TopLeft), new Panel(),
        new SceneObject("lane") { Place.At(0, 0, 8, 144), new Image { Color = Style.Wait } },
        new SceneObject("lights") { Place.At(44, 44, 56, 56), new Image { Sprite = Icon.Lights, Color = Style.Wait } },
        new SceneObject("title") { Place.At(136, 24, 700, 52), new Label { Role = Style.Figure }, new Localized("lbl_result_false") },
        new SceneObject("text") { Place.At(136, 78, 724, 40), new Label { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_result_false_desc") },
    };

    private static SceneObject Worn(Label title) => new("worn", active: false)
    {
        Place.OnScreen(64, 672, 888, 112, Align.TopLeft), new Panel { Role = WornPanel },
        new SceneObject("wrench") { Place.At(40, 36, 40, 40), new Image { Sprite = Icon.Service, Color = Style.BadText } },
        new SceneObject("title") { Place.At(136, 18, 560, 40), title, new Localized() },
        new SceneObject("text") { Place.At(136, 56, 560, 32), new Label { Role = Style.Note, Color = Style.SecondText }, new Localized("lbl_result_worn_desc") },
        new SceneObject("condition") { Place.At(28, 32, 96, 48, Align.TopRight), new Badge { Color = Style.Bad, Leans = false, Text = "0%", TextRole = Style.TinyAmount } },
    };
}
