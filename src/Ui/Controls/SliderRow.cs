using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A slider with its name and value above it, 74 high in a list. The selected row is highlighted.</summary>
public sealed class SliderRow : Graphic
{
    private static readonly BoxStyle Highlight = new() { Fill = Color.Parse("#232C3B"), Radius = 10, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.18f) };

    [Authored] public required Slider Slider { get; init; }
    [Authored] public required Label Title { get; init; }

    /// <summary>Keeps the row highlighted without focus, while the buttons below change its value.</summary>
    [Authored] public bool IsChosen { get; set => SetPaint(ref field, value); }

    public static SceneObject Build(RectTransform place, Label title, Label value, Slider slider)
    {
        title.Role = Style.Detail;
        (value.Role, value.Align) = (Style.TinyAmount, Align.MiddleRight);
        return new("slider row")
        {
            place,
            new SliderRow { Slider = slider, Title = title },
            new SceneObject("title") { Place.Across(0, 30, right: 130), title },
            new SceneObject("value") { Place.At(0, 0, 120, 30, Align.TopRight), value },
            new SceneObject("slider") { Place.Across(32, 40, 14, 14), slider },
        };
    }

    protected override void Draw(Painter painter, SKRect box)
    {
        var isHighlighted = IsChosen || Slider.IsSelected;
        Slider.OwnColor = isHighlighted ? Style.Go : null;
        Title.OwnColor = isHighlighted ? Style.Text : Style.SecondText;
        if (!isHighlighted) return;
        box.Inflate(12, 0);
        painter.Box(Highlight, box);
    }
}
