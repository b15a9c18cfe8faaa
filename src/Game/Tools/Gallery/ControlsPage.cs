using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>Every control of the interface in every state.</summary>
internal static class ControlsPage
{
    [Address("Gallery/Controls")]
    private static SceneObject[] Build() => Page("controls",
        [.. Buttons(), .. Switches(), .. TabsAndFields(), .. Rows(), .. Cards(), .. Badges(), .. Progress()]);

    private static IEnumerable<SceneObject> Buttons()
    {
        yield return Heading(64, 46, "Buttons");
        ControlState[] states = [ControlState.Normal, ControlState.Hover, ControlState.Pressed, ControlState.Disabled];
        for (var i = 0; i < states.Length; i++)
        {
            var x = 74 + i * 236;
            yield return Button(x, 88, 216, 88, "Race", Style.Primary, states[i]);
            yield return Button(x, 208, 216, 72, "Garage", Style.Secondary, states[i]);
            yield return Note(x, 290, states[i].ToString().ToLowerInvariant());
        }
        yield return Button(1018, 88, 216, 88, "Sell", Style.Danger);
        yield return new("price")
        {
            Place.At(1018, 208, 216, 72),
            new Button { Role = Style.Primary, EndIcon = Icon.CoinSoft, EndText = "4 500" },
        };
        yield return Note(1018, 290, "danger, price");
    }

    private static IEnumerable<SceneObject> Switches()
    {
        yield return Heading(1300, 46, "Switches");
        yield return new("on") { Place.At(1306, 92, 96, 48), new Toggle { IsOn = true } };
        yield return new("off") { Place.At(1426, 92, 96, 48), new Toggle() };
        yield return new("ticked") { Place.At(1558, 92, 48, 48), new Toggle { Shape = ToggleShape.Tick, IsOn = true } };
        yield return new("unticked") { Place.At(1622, 92, 48, 48), new Toggle { Shape = ToggleShape.Tick } };
        yield return new("slider") { Place.At(1306, 184, 360, 48), new Slider { Value = .64f } };
        yield return new("share") { Place.At(1690, 184, 100, 48), new Label { Text = "64%", Role = Style.MediumAmount } };
        yield return new("less") { Place.At(1300, 256, 64, 64), new Button { Role = Style.Tool, Icon = Icon.Minus } };
        yield return new("amount")
        {
            Place.At(1376, 256, 220, 64),
            new Panel { Role = Style.Field },
            new Row { Align = Align.Center, Spacing = 14 },
            new SceneObject("coin") { Place.Size(34, 34), new Image { Sprite = Icon.CoinHard } },
            new SceneObject("value") { new Label { Text = "120", Role = Style.Amount } },
        };
        yield return new("more") { Place.At(1608, 256, 64, 64), new Button { Role = Style.Tool, Icon = Icon.Plus } };
    }

    private static IEnumerable<SceneObject> TabsAndFields()
    {
        yield return Heading(64, 354, "Tabs, choices, field");

        var tabs = new ToggleGroup();
        yield return new("tabs")
        {
            Place.At(64, 396, 400, 40),
            tabs,
            new TabBar { Group = tabs },
            new Row { Spacing = 45 },
            Tab(tabs, "Engine", isOn: true),
            Tab(tabs, "Tyres"),
            Tab(tabs, "Nitro"),
        };

        var lengths = new ToggleGroup();
        yield return new("lengths")
        {
            Place.At(501, 392, 560, 56),
            lengths,
            new Row { Spacing = 14 },
            Choice(lengths, "1/8"),
            Choice(lengths, "1000 ft"),
            Choice(lengths, "1/4", isOn: true),
            Choice(lengths, "1 mile"),
        };
        yield return new("search")
        {
            Place.At(1086, 388, 440, 64),
            new InputField { Icon = Icon.Search, Text = "Torque", ShownState = ControlState.Pressed },
        };
        yield return new("club name") { Place.At(1558, 388, 298, 64), new InputField { Placeholder = "Club name" } };
    }

    private static IEnumerable<SceneObject> Rows()
    {
        yield return Heading(64, 494, "List rows");
        yield return Row(536, "1", "Nova Vale", "10.984", isChosen: true);
        yield return Row(632, "2", "Mika Dorn", "11.021", state: ControlState.Hover);
        yield return Row(728, "3", "Ines Park", "11.143");
    }

    private static IEnumerable<SceneObject> Cards()
    {
        yield return Heading(888, 494, "Car cards");
        yield return CarCard.Build(Place.At(888, 536, 312, 276), "velletto_sparra", "Sparra", carClass: 3, rarity: 3, rating: 1280, isChosen: true);
        yield return CarCard.Build(Place.At(1216, 536, 312, 276), "iskarne_umbrel", "Umbrel", carClass: 4, rarity: 4, rating: 1671, tag: "New");
        yield return CarCard.Build(Place.At(1544, 536, 312, 276), "kettra_boxen", "Boxen", carClass: 0, rarity: 1, rating: 1055, isLocked: true);
    }

    private static IEnumerable<SceneObject> Badges()
    {
        yield return Heading(64, 858, "Badges");
        yield return new("news") { Place.At(70, 912, 20, 20), new NewsDot() };
        yield return new("count") { Place.At(116, 904, 46, 36), new Badge { Text = "12", Color = Style.Rival, IsSlanted = false, TextRole = Style.TinyAmount } };
        for (var i = 0; i < 5; i++) yield return CarCard.ClassBadge(190 + i * 60, 900, 44, i);
        yield return Tag(516, 906, 74, "−30%", Style.Rival);
        yield return Tag(612, 906, 76, "Sold", Style.QuietText);
        yield return Tag(708, 906, 108, "Custom", TierColors.Rarity(3));

        yield return Heading(64, 970, "Rarity");
        string[] names = ["Common", "Rare", "Epic", "Legendary", "One-off"];
        for (var i = 0; i < names.Length; i++)
        {
            yield return new(names[i])
            {
                Place.At(64 + i * 160, 1015, 112, 7),
                new Marks { Lit = i + 1, Color = TierColors.Rarity(i + 1), MarkWidth = 18.4f, Gap = 5 },
            };
            yield return Text(64 + i * 160, 1030, names[i], Style.Note with { Weight = 700 }, TierColors.Rarity(i + 1), 150);
        }
    }

    private static IEnumerable<SceneObject> Progress()
    {
        yield return Heading(888, 858, "Progress");
        yield return new("time") { Place.At(888, 904, 300, 10), new ProgressBar { Value = .64f, Color = Style.Wait } };
        yield return new("good") { Place.At(888, 936, 300, 10), new ProgressBar { Value = .86f, Color = Style.Good } };
        yield return new("bad") { Place.At(888, 968, 300, 10), new ProgressBar { Value = .18f, Color = Style.Bad } };
        yield return Note(888, 996, "time left, condition");
        yield return new("gauge")
        {
            Place.At(1226, 890, 92, 92),
            new ProgressRing { Value = .72f, Color = Style.Nitro },
            new SceneObject("value") { new Label { Text = "72", Role = Style.Tab, Align = Align.Center } },
        };
        yield return Note(1224, 996, "gauge");
        yield return new("waiting") { Place.At(1344, 912, 80, 48), new LoadingIndicator() };
        yield return Note(1352, 996, "waiting");
        yield return new("message")
        {
            Place.At(1480, 888, 376, 96),
            new Panel(),
            new Row { Padding = new(24, 0, 24, 0), Spacing = 18 },
            new SceneObject("tick") { Place.Size(36, 36), new Image { Sprite = Icon.Check, Color = Style.Good } },
            new SceneObject("text") { new Label { Text = "Camshaft installed", Role = Style.MessageText } },
        };
        yield return Note(1480, 996, "message, top centre, 2.5 s");
    }

    private static SceneObject Button(
        float x, float y, float width, float height, string text, ControlStyle role, ControlState state = ControlState.Normal) =>
        new(text) { Place.At(x, y, width, height), new Button { Role = role, Text = text, ShownState = state } };

    private static SceneObject Tab(ToggleGroup group, string text, bool isOn = false) => new(text)
    {
        new Toggle { Shape = ToggleShape.Button, Role = Style.Bare, TextRole = Style.Tab, Text = text, Group = group, IsOn = isOn },
    };

    private static SceneObject Choice(ToggleGroup group, string text, bool isOn = false) => new(text)
    {
        Place.Size(126, 56),
        new Toggle { Shape = ToggleShape.Button, Text = text, Group = group, IsOn = isOn },
    };

    private static SceneObject Row(
        float y, string rank, string name, string time, bool isChosen = false, ControlState state = ControlState.Normal) => new(name)
    {
        Place.At(64, y, 760, 84),
        new Button { Role = Style.Row, IsChosen = isChosen, ShownState = state },
        new SceneObject("rank")
        {
            Place.At(24, 0, 60, 84),
            new Label { Text = rank, Role = Style.Rank, Color = isChosen ? Style.Go : Style.QuietText },
        },
        new SceneObject("name") { Place.At(92, 0, 400, 84), new Label { Text = name, Role = Style.RowTitle } },
        CarCard.ClassBadge(536, 24, 36, 3),
        new SceneObject("time")
        {
            Place.At(24, 0, 200, 84, Align.TopRight),
            new Label { Text = time, Role = Style.Amount, Align = Align.MiddleRight },
        },
    };

    private static SceneObject Tag(float x, float y, float width, string text, Color color) =>
        new(text) { Place.At(x, y, width, 32), new Badge { Text = text, Color = color } };
}
