using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>Every role of a control in every state, and the controls that the design's own page leaves out.</summary>
internal static class StatesPage
{
    private const float Column = 196, FirstColumn = 200;

    private static readonly string[] Headings = ["normal", "hover", "pressed", "disabled", "chosen"];

    [Address("Gallery/States")]
    private static SceneObject[] Build() => Page("states",
    [
        .. Headings.Select((heading, i) => Note(FirstColumn + i * Column, 32, heading)),
        .. States(64, 56, "Primary", Style.Primary, "Race"),
        .. States(136, 56, "Secondary", Style.Secondary, "Garage"),
        .. States(208, 56, "Danger", Style.Danger, "Sell"),
        .. States(280, 56, "Choice", Style.Choice, "1/4"),
        .. States(352, 64, "Tool", Style.Tool, icon: Icon.Settings),
        .. States(432, 64, "Row", Style.Row, "Nova Vale"),
        .. States(512, 110, "Tile", Style.Tile, icon: Icon.Engine),
        .. States(636, 56, "Bare", Style.Bare, "Dealer"),
        .. States(696, 56, "Option", Style.Option, "English"),
        .. States(916, 72, "Entry", Style.Entry, "Club"),
        .. Toggles(),
        .. Sliders(),
        .. Fields(),
        Scrolling(),
    ]);

    private static IEnumerable<SceneObject> States(float y, float height, string name, ControlStyle role, string text = "", Icon? icon = null)
    {
        yield return Note(64, y + height / 2 - 14, name);
        for (var i = 0; i < Headings.Length; i++)
        {
            if (i == 4 && role.Chosen is null) yield break;
            yield return new($"{name} {Headings[i]}")
            {
                Place.At(FirstColumn + i * Column, y, role == Style.Tool ? 64 : 170, height),
                new Button
                {
                    Role = role, Text = text, Icon = icon, IsChosen = i == 4,
                    ShownState = i < 4 ? (ControlState)i : ControlState.Normal,
                },
            };
        }
    }

    private static IEnumerable<SceneObject> Toggles()
    {
        yield return Note(64, 790, "Toggles");
        for (var i = 0; i < 8; i++)
        {
            var isTick = i >= 4;
            yield return new("toggle")
            {
                Place.At(FirstColumn + (isTick ? 500 + (i - 4) * 70 : i * 120), 780, isTick ? 48 : 96, 48),
                new Toggle
                {
                    Shape = isTick ? ToggleShape.Tick : ToggleShape.Switch, IsOn = i % 2 == 0, IsInteractable = i % 4 < 2,
                },
            };
        }
    }

    private static IEnumerable<SceneObject> Sliders()
    {
        yield return Note(64, 866, "Sliders");
        yield return new("slider") { Place.At(FirstColumn, 856, 260, 48), new Slider { Value = .3f }, Marker(.7f) };
        yield return new("disabled") { Place.At(FirstColumn + 300, 856, 260, 48), new Slider { Value = .6f, IsInteractable = false } };
        yield return new("hue")
        {
            Place.At(FirstColumn + 600, 856, 260, 48),
            new SceneObject("range") { Place.Fill(0, 16, 0, 16), new Gradient { First = Style.Ink, Second = Style.Nitro, Radius = 8 } },
            new SceneObject("slider") { Place.Fill(), new Slider { Value = .8f, HasTrack = false } },
        };
    }

    private static SceneObject Marker(float value) => new("marker") { Place.Fill(), new Slider { Value = value, IsMarker = true } };

    private static IEnumerable<SceneObject> Fields()
    {
        yield return Heading(1220, 32, "Fields");
        yield return new("field") { Place.At(1220, 72, 310, 64), new InputField { Text = "Torque Union" } };
        yield return new("disabled") { Place.At(1546, 72, 310, 64), new InputField { Text = "Locked", IsInteractable = false } };
        yield return new("secret") { Place.At(1220, 152, 310, 64), new InputField { Text = "midnight", Content = FieldContent.Secret } };
        yield return new("number") { Place.At(1546, 152, 310, 64), new InputField { Placeholder = "Amount", Content = FieldContent.Number } };
        yield return new("message")
        {
            Place.At(1220, 232, 636, 130),
            new InputField
            {
                IsMultiline = true, ShownState = ControlState.Pressed,
                Text = "Meet at the strip at eleven. Bring the Lancet, the asphalt is still wet and the others run on slicks.",
            },
        };
        yield return new("closed") { Place.At(1220, 378, 310, 64), new DropDown { Options = ["Quarter mile"], Index = 0 } };
        yield return new("open")
        {
            Place.At(1546, 378, 310, 64),
            new DropDown { Options = ["1/8 mile", "1000 ft", "1/4 mile", "1 mile"], Index = 2 },
            new OpenAtStart(),
        };
    }

    private static SceneObject Scrolling()
    {
        var races = Enumerable.Range(1, 20).Select(static i => new SceneObject("row") { Place.Size(height: 64), new Button { Role = Style.Row, Text = $"Race {i}" } });
        var list = ScrollList.Build("list", Place.At(1220, 470, 310, 400), new Mask { Radius = 10 }, new Column { Spacing = 8, Stretches = true }, [.. races]);
        list.Add(new ScrollAtStart { View = list.Get<ScrollView>()! });
        return list;
    }

    private sealed class OpenAtStart : Component
    {
        protected override void OnStart() => Get<DropDown>()!.Open();
    }

    private sealed class ScrollAtStart : Component
    {
        [Authored] public required ScrollView View { get; set; }

        protected override void OnStart() => View.Position = new(0, .43f);
    }
}
