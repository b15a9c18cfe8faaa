using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace Game.Debug;

/// <summary>A name, what it stands at, and perhaps something that can be done.</summary>
public sealed class DebugMenuLine : UiComponent
{
    [Authored] public required Label Caption { get; init; }
    [Authored] public required Label Value { get; init; }
    [Authored] public required Button Button { get; init; }

    public void Set(DebugMenuTab.Line line)
    {
        (Caption.Text, Value.Text, Button.Text) = (line.Name, line.Value, line.Does);
        Button.Object.SetActive(line.Action is not null);
        Button.SetAction(line.Action);
    }

    internal static DebugMenuLine Make()
    {
        Label name = new() { Role = Style.Note, Color = Style.SecondText, Align = Align.MiddleLeft }, value = new() { Role = Style.Note, Align = Align.MiddleLeft };
        var button = new Button { TextRole = Style.Note };
        var line = new DebugMenuLine { Caption = name, Value = value, Button = button };
        _ = new SceneObject("line")
        {
            Place.Size(0, 48),
            line,
            new SceneObject("name") { Place.At(0, 0, 300, 48), name },
            new SceneObject("value") { Place.At(316, 0, 590, 48), value },
            new SceneObject("button") { Place.At(0, 2, 140, 44, Align.TopRight), button },
        };
        return line;
    }
}
