using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>An item that a box may contain, with a bar for its chance. 64 high.</summary>
public sealed class ChanceRow : UiComponent
{
    private readonly Label _title = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    private readonly ProgressBar _bar = new();

    public Image Icon { get; } = new();
    public Label Chance { get; } = new() { Role = Style.SmallAmount, Align = Align.MiddleRight };

    public SceneObject Build(RectTransform place) => new("chance")
    {
        place, this,
        new SceneObject("icon") { Place.At(0, 12, 36, 36), Icon },
        new SceneObject("title") { Place.Across(6, 38, 56, 110), _title },
        new SceneObject("share") { Place.At(0, 6, 104, 38, Align.TopRight), Chance },
        new SceneObject("bar") { Place.Across(48, 6, 56), _bar },
    };

    internal void Repaint(ShopContent content)
    {
        content.ShowIn(Icon);
        _title.Text = content.Amount > 1 ? $"{content.Name} × {Amounts.Format(content.Amount)}" : content.Name;
        (Chance.Text, _bar.Value) = (content.ChanceText, content.Chance);
    }
}
