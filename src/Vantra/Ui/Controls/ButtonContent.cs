using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Icon, text, second icon and second text in the middle of a button.</summary>
internal sealed class ButtonContent
{
    /// <summary>Least room at either side.</summary>
    public const float Padding = 16;

    private readonly TextBlock _text = new() { HasMarkup = false }, _endText = new() { HasMarkup = false };
    private TextStyle? _amountFor;
    private float _gap = 16;

    public Sprite? Icon { get; set; }
    public string Text { get => _text.Text; set => _text.Text = value; }
    public Sprite? EndIcon { get; set; }
    public string EndText { get => _endText.Text; set => _endText.Text = value; }

    /// <summary>Sets the type and gives the width of it all.</summary>
    public float Measure(TextStyle style)
    {
        _text.Style = style;
        if (_amountFor != style) (_amountFor, _endText.Style) = (style, style with { Spacing = 0 }); // figures stand close
        _gap = style.Size >= 88 ? 32 : 16;
        float width = 0;
        var parts = 0;
        Add(Icon is null ? 0 : IconSize(style));
        Add(Text.Length == 0 ? 0 : _text.PreferredWidth);
        Add(EndIcon is null ? 0 : EndIconSize(style));
        Add(EndText.Length == 0 ? 0 : _endText.PreferredWidth);
        return width + _gap * Math.Max(0, parts - 1);

        void Add(float part)
        {
            if (part <= 0) return;
            width += part;
            parts++;
        }
    }

    public void Draw(Painter painter, SKRect box, TextStyle style, float padding, Align align = Align.Center)
    {
        var width = Measure(style);
        if (width <= 0) return;
        var room = box.Width - 2 * padding;
        // Only the text gives way, icons keep their size.
        var textRoom = MathF.Max(0, _text.PreferredWidth - MathF.Max(0, width - room));
        // Without a text to give way, the content stands out on both sides alike.
        var shown = Text.Length == 0 ? width : MathF.Min(width, MathF.Max(room, 0));
        var x = box.Left + padding + (room - shown) * align.X();
        DrawIcon(Icon, IconSize(style));
        DrawText(_text, Text.Length == 0 ? 0 : textRoom);
        DrawIcon(EndIcon, EndIconSize(style));
        DrawText(_endText, EndText.Length == 0 ? 0 : _endText.PreferredWidth);

        void DrawIcon(Sprite? icon, float size)
        {
            if (icon is null) return;
            icon.Draw(painter, new SKRect(x, box.MidY - size / 2, x + size, box.MidY + size / 2), null);
            x += size + _gap;
        }

        void DrawText(TextBlock text, float width)
        {
            if (width <= 0) return;
            painter.Text(text, new SKRect(x, box.Top, x + width, box.Bottom));
            x += width + _gap;
        }
    }

    /// <summary>The coin of a price is as high as its amount.</summary>
    private float EndIconSize(TextStyle style) => EndText.Length == 0 ? IconSize(style) : MathF.Round(style.Size * 1.1f);

    private float IconSize(TextStyle style) => Text.Length == 0 && EndText.Length == 0 ? 30 : style.Size switch
    {
        >= 80 => 72,
        >= 60 => 56,
        >= 44 => 44,
        >= 36 => 32,
        _ => 28,
    };
}
