using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What a box may hold, with a bar as long as its chance. 64 high.</summary>
public sealed class ChanceRow : UiComponent
{
    [Authored] public Image Icon { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Label Chance { get; private set; } = null!;
    [Authored] public ProgressBar Bar { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Icon, Title, Chance, Bar) = (new(), new() { Role = Style.RowTitle, Fit = TextFit.Shrink }, new() { Role = Style.SmallAmount, Align = Align.MiddleRight }, new());
        return new("chance")
        {
            place, this,
            new SceneObject("icon") { Place.At(0, 12, 36, 36), Icon },
            new SceneObject("title") { Place.Across(6, 38, 56, 110), Title },
            new SceneObject("share") { Place.At(0, 6, 104, 38, Align.TopRight), Chance },
            new SceneObject("bar") { Place.Across(48, 6, 56), Bar },
        };
    }

    internal void Repaint(ShopContent content)
    {
        content.ShowIn(Icon);
        Title.Text = content.Amount > 1 ? $"{Amounts.Write(content.Amount)} × {content.Name}" : content.Name;
        (Chance.Text, Bar.Value) = (content.ChanceText, content.Chance);
    }
}
