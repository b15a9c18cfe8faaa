using SkiaSharp;

namespace Vantra.Ui;

/// <summary>The name of a key that does what stands beside it.</summary>
public sealed class KeyLabel : Graphic, IHasContentSize, IHasText
{
    private static readonly BoxStyle Cap = new() { Fill = Style.Raised, Radius = 6, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.22f) };

    private readonly TextBlock _text = new() { HasMarkup = false, Style = Style.Tag with { Size = 18 } };

    [Authored]
    public string Text
    {
        get => _text.Text;
        set
        {
            if (_text.Text == value) return;
            _text.Text = value;
            MarkLayout();
        }
    }

    public float ContentWidth => MathF.Max(32, _text.PreferredWidth + 22);
    public float ContentHeight(float width) => 32;

    protected internal override void Draw(Painter painter, SKRect box)
    {
        painter.Box(Cap, box);
        painter.Text(_text, box, Style.Text, Align.Center);
    }

    protected override void OnDestroyed()
    {
        _text.Dispose();
        base.OnDestroyed();
    }
}
