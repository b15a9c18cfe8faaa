using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A button whose text shrinks to the smallest size among its neighbours in a <see cref="Row"/>.</summary>
internal interface ISharesTextSize
{
    /// <summary>The text style with enough space; null without a text.</summary>
    TextStyle? FullType { get; }

    /// <summary>The scale of that style at which its own content fits.</summary>
    float OwnScale { get; }
}

/// <summary>Icon, text, second icon and second text in the middle of a button. All shrink together where space is short.</summary>
internal sealed class ButtonContent
{
    /// <summary>Minimum padding at either side, and the padding of a button that is as wide as its content needs.</summary>
    public const float LeastPadding = 20, Padding = 32;

    private const float SmallestScale = .6f, SmallestSize = 18, ScaleStep = .05f;

    private readonly TextBlock _text = new() { HasMarkup = false, Fit = TextFit.Cut }, _endText = new() { HasMarkup = false, Fit = TextFit.Spill };
    private TextStyle? _measuredFor, _shownFor;
    private float _fullWidth, _shownScale;

    public Sprite? Icon { get; set => Set(ref field, value); }
    public string Text { get; set => Set(ref field, value); } = "";
    public Sprite? EndIcon { get; set => Set(ref field, value); }
    public string EndText { get; set => Set(ref field, value); } = "";
    public Color? EndColor { get; set; }
    public bool HasNews { get; set; }

    /// <summary>Returns the total width in a text style.</summary>
    public float Measure(TextStyle style)
    {
        if (_measuredFor == style) return _fullWidth;
        _measuredFor = style;
        Show(style, 1);
        return _fullWidth = Width(style);
    }

    /// <summary>Returns the scale of a text style at which everything fits, in steps, so that there are few different sizes.</summary>
    public float ScaleFor(TextStyle style, float room)
    {
        if (Text.Length == 0 && EndText.Length == 0) return 1; // an icon alone fits its square
        var width = Measure(style);
        if (width <= room) return 1;
        return Math.Clamp(MathF.Floor(room / width / ScaleStep + .01f) * ScaleStep, MathF.Min(1, MathF.Max(SmallestScale, SmallestSize / style.Size)), 1);
    }

    public void Draw(Painter painter, SKRect box, TextStyle style, float scale, float padding, Align align = Align.Center)
    {
        if (Measure(style) <= 0) return;
        Show(style, scale);
        var width = Width(style);
        var room = box.Width - 2 * padding;
        // If it is still too long, the text is cut at its end; icons and amounts stay complete.
        var textRoom = MathF.Max(0, _text.PreferredWidth - MathF.Max(0, width - room));
        // Without a text that can be cut, the content extends beyond both sides alike.
        var shown = Text.Length == 0 ? width : MathF.Min(width, MathF.Max(room, 0));
        var x = box.Left + padding + (room - shown) * align.X();
        DrawIcon(Icon, IconSize(style));
        DrawText(_text, Text.Length == 0 ? 0 : textRoom, null);
        DrawIcon(EndIcon, EndIconSize(style));
        DrawText(_endText, EndText.Length == 0 ? 0 : _endText.PreferredWidth, EndColor);
        // In a box there is no space after the text: the dot sits on the upper corner. Beside large letters it stands at their upper end.
        if (HasNews && padding > 0) NewsDot.Draw(painter, box.Right - 4, box.Top + 4);
        else if (HasNews) NewsDot.Draw(painter, NewsDot.MiddleBehind(x - Gap(style)), box.MidY - (style.Size >= 48 ? style.Size / 4 : 0));

        void DrawIcon(Sprite? icon, float size)
        {
            if (icon is null) return;
            icon.Draw(painter, new SKRect(x, box.MidY - size / 2, x + size, box.MidY + size / 2), null);
            x += size + Gap(style);
        }

        void DrawText(TextBlock text, float width, Color? color)
        {
            if (width <= 0) return;
            painter.Text(text, new SKRect(x, box.Top, x + width, box.Bottom), color);
            x += width + Gap(style);
        }
    }

    /// <summary>Returns the smallest scale among the buttons of a row with the same text style.</summary>
    public static float SharedScale(RectTransform button, ISharesTextSize own)
    {
        var scale = own.OwnScale;
        if (own.FullType is not { } type || button.Parent is not RectTransform parent || parent.Get<Row>() is null) return scale;
        for (var i = 0; i < parent.Children.Count; i++)
            if (parent.Children[i].Object is { ActiveSelf: true } other && other.Get<ISharesTextSize>() is { } neighbour && neighbour.FullType == type)
                scale = MathF.Min(scale, neighbour.OwnScale);
        return scale;
    }

    private void Show(TextStyle style, float scale)
    {
        if (_shownFor == style && _shownScale == scale) return;
        (_shownFor, _shownScale) = (style, scale);
        _text.Style = scale == 1 ? style : style with { Size = MathF.Round(style.Size * scale) };
        _text.ScaledBefore = _endText.ScaledBefore = scale;
        _endText.Style = _text.Style with { Spacing = 0 }; // numbers have no extra spacing
    }

    private float Width(TextStyle style)
    {
        float width = 0;
        var parts = 0;
        Add(Icon is null ? 0 : IconSize(style));
        Add(Text.Length == 0 ? 0 : _text.PreferredWidth);
        Add(EndIcon is null ? 0 : EndIconSize(style));
        Add(EndText.Length == 0 ? 0 : _endText.PreferredWidth);
        return width + Gap(style) * Math.Max(0, parts - 1);

        void Add(float part)
        {
            if (part <= 0) return;
            width += part;
            parts++;
        }
    }

    private float Gap(TextStyle style) => (style.Size >= 88 ? 32 : 16) * _shownScale;

    /// <summary>The coin of a price is slightly higher than its amount.</summary>
    private float EndIconSize(TextStyle style) => EndText.Length == 0 ? IconSize(style) : MathF.Round(_text.Style.Size * 1.1f);

    private float IconSize(TextStyle style) => MathF.Round(_shownScale * (Text.Length == 0 && EndText.Length == 0 ? 30 : style.Size switch
    {
        >= 80 => 72,
        >= 60 => 56,
        >= 44 => 44,
        >= 36 => 32,
        _ => 28,
    }));

    private void Set<T>(ref T field, T value)
    {
        field = value;
        (_text.Text, _endText.Text) = (Text ?? "", EndText ?? "");
        _measuredFor = null;
    }
}
