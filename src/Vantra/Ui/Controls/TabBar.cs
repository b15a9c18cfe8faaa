using SkiaSharp;

namespace Vantra.Ui;

/// <summary>The bar under the chosen tab of a group, which slides to the next one.</summary>
public sealed class TabBar : Graphic
{
    private const float Gap = 10, Height = 5, Seconds = .2f;

    private AnimatedValue _left, _width;

    [Authored] public required ToggleGroup Group { get; set; }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        if (Group.Chosen is not { } chosen) return;
        var tab = chosen.Rect.GetBox(box);
        var left = _left.To(tab.Left - box.Left, Seconds, Ease.Out, out var isSliding);
        var width = _width.To(tab.Width, Seconds, Ease.Out, out var isStretching);
        if (isSliding || isStretching) MarkPaint();
        var top = tab.Bottom;
        painter.Fill(new SKRect(box.Left + left, top, box.Left + left + width, top + Height), Style.Go, 2, isSlanted: true);
    }
}
