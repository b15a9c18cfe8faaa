using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A short text in <see cref="Style.Ink"/> on a colour: a class, a tag, a count.</summary>
public sealed class Badge : Graphic, IHasContentSize, IHasText
{
    private readonly TextBlock _text = new() { HasMarkup = false };

    [Authored] public string Text { get => _text.Text; set { if (_text.Text != value) { _text.Text = value; MarkLayout(); } } }

    /// <summary>Whether its sides are slanted. Off for counts, which are round.</summary>
    [Authored] public bool IsSlanted { get; set => SetPaint(ref field, value); } = true;

    [Authored(Optional = true)] public TextStyle? TextRole { get; set => SetLayout(ref field, value); }

    public float ContentWidth
    {
        get
        {
            _text.Style = TextRole ?? Style.Tag;
            return _text.PreferredWidth + 24;
        }
    }

    public float ContentHeight(float width) => 32;

    protected internal override void Draw(Painter painter, SKRect box)
    {
        painter.Fill(box, OwnColor ?? Style.Go, IsSlanted ? 5 : box.Height / 2, IsSlanted);
        _text.Style = TextRole ?? Style.Tag;
        painter.Text(_text, box, Style.Ink, Align.Center);
    }
}
