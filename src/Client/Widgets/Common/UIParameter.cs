using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A named value with its bar, 46 high.</summary>
public sealed class UIParameter : UiComponent
{
    private readonly Label _value = new() { Role = Style.TinyAmount, Align = Align.MiddleRight };
    private readonly ProgressBar _progress = new();

    public Label Label { get; } = new() { Role = Style.Detail, Color = Style.SecondText };

    public SceneObject Build(RectTransform place) => new("parameter")
    {
        place, this,
        new SceneObject("title") { Place.Across(0, 30, right: 120), Label, new Localized() },
        new SceneObject("value") { Place.At(0, 0, 120, 30, Align.TopRight), _value },
        new SceneObject("bar") { Place.Across(34, 6), _progress },
    };

    /// <param name="title">Localization key.</param>
    /// <param name="val">0 to 1.</param>
    public void Repaint(string title, string text, float val)
    {
        Label.Localize(title);
        (_value.Text, _progress.Value) = (text, val);
    }
}

/// <summary>A heading followed by a <see cref="UIParameter"/> for each value.</summary>
public sealed class UIParameterSection : UiComponent
{
    private readonly UIPool<UIParameter> _poolItems = new();

    public Label Title { get; } = new() { Role = Style.Caption, Color = Style.SecondText };

    public sealed record Param(string Name, string Text, float Val);

    public SceneObject Build(RectTransform place) => new("section")
    {
        place, this, new Column { Stretches = true, Spacing = 8 },
        new SceneObject("title") { Place.Size(0, 28), Title, new Localized() }, _poolItems.First(static () => new UIParameter().Build(Place.Size(0, 46))),
    };

    /// <param name="name">Localization key.</param>
    public void Repaint(string name, IEnumerable<Param> parameters)
    {
        Title.Localize(name);
        _poolItems.Rebuild(parameters, (item, parameter, _) => item.Repaint(parameter.Name, parameter.Text, parameter.Val));
    }
}
