using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A row of small slanted bars, some of them lit: rarity, levels, places in a workshop.</summary>
public sealed class Marks : Graphic, IHasContentSize
{
    [Authored] public int Count { get; set => SetLayout(ref field, value); } = 5;

    /// <summary>Number of lit bars; a fraction lights a part of one.</summary>
    [Authored] public float Lit { get; set => SetPaint(ref field, value); }

    [Authored] public float MarkWidth { get; set => SetLayout(ref field, value); } = 20;
    [Authored] public float Gap { get; set => SetLayout(ref field, value); } = 4;

    public float ContentWidth => Count * (MarkWidth + Gap) - Gap;
    public float ContentHeight(float width) => 8;

    protected internal override void Draw(Painter painter, SKRect box)
    {
        for (var i = 0; i < Count; i++)
        {
            var left = box.Left + i * (MarkWidth + Gap);
            var mark = new SKRect(left, box.Top, left + MarkWidth, box.Bottom);
            var share = Math.Clamp(Lit - i, 0, 1);
            if (share < 1) painter.Fill(mark, Style.Track, 2, isSlanted: true);
            if (share > 0) painter.Fill(mark with { Right = left + MarkWidth * share }, Color, 2, isSlanted: true);
        }
    }
}
