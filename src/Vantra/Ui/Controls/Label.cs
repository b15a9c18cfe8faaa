using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A text in one of the roles of <see cref="Style"/>.</summary>
public sealed class Label : Graphic, IHasContentSize, IHasBaseline, IHasText
{
    private readonly TextBlock _block = new();

    // A number that changes in each frame is kept as characters, so that no string is allocated.
    private char[] _characters = [];
    private int _length = -1;

    [Authored]
    public string Text
    {
        get => _length < 0 ? _block.Text : new(_characters, 0, _length);
        set
        {
            if (_length < 0 && _block.Text == value) return;
            _length = -1;
            _block.Text = value;
            MarkLayout();
        }
    }

    [Authored] public TextStyle Role { get => _block.Style; set => Set(_block.Style, _block.Style = value); }
    [Authored] public Align Align { get; set => SetPaint(ref field, value); } = Align.MiddleLeft;
    [Authored] public bool Wraps { get => _block.Wraps; set => Set(_block.Wraps, _block.Wraps = value); }
    [Authored] public TextFit Fit { get => _block.Fit; set => Set(_block.Fit, _block.Fit = value); }
    [Authored] public bool IsBold { get => _block.IsBold; set => Set(_block.IsBold, _block.IsBold = value); }
    [Authored] public bool IsUnderlined { get => _block.IsUnderlined; set => Set(_block.IsUnderlined, _block.IsUnderlined = value); }

    /// <summary>Whether the text appears word by word, while its line breaks stay where they are.</summary>
    public bool IsGrowing { get => _block.IsGrowing; set => Set(_block.IsGrowing, _block.IsGrowing = value); }

    /// <summary>Whether tags have an effect. Off for text by other people, where they are shown as text.</summary>
    [Authored] public bool HasMarkup { get => _block.HasMarkup; set => Set(_block.HasMarkup, _block.HasMarkup = value); }

    [Authored(Optional = true)] public Shadow? Shadow { get; set => SetPaint(ref field, value); }

    public float ContentWidth => _length < 0
        ? _block.PreferredWidth
        : MathF.Ceiling(Fonts.Get(Role.Weight, Role.Width).StripAt(Role.Size).Measure(Characters, Role.Spacing * Role.Size));

    public float ContentHeight(float width) => _length < 0 ? _block.HeightFor(width) : Role.Height;

    public float BaselineIn(float width, float height)
    {
        var line = _length < 0 ? _block.LineHeight : Role.Height;
        return (height - ContentHeight(width)) * Align.Y() + Role.Baseline(line);
    }

    /// <summary>Returns where the text ends horizontally in a box.</summary>
    internal float EndIn(SKRect box)
    {
        var width = MathF.Min(ContentWidth, box.Width);
        return box.Left + (box.Width - width) * Align.X() + width;
    }

    private ReadOnlySpan<char> Characters => _characters.AsSpan(0, _length);

    /// <summary>Shows a number or time that changes in each frame, without allocation: digits, signs and unkerned letters on one line.</summary>
    public void SetText(ReadOnlySpan<char> text)
    {
        if (_length == text.Length && text.SequenceEqual(Characters)) return;
        if (_characters.Length < text.Length) _characters = new char[Math.Max(16, text.Length * 2)];
        text.CopyTo(_characters);
        // Digits are equally wide, so the layout depends only on their number.
        if (_length == text.Length) MarkPaint();
        else MarkLayout();
        _length = text.Length;
    }

    /// <summary>Shows a whole number, without allocation.</summary>
    public void SetNumber(int value)
    {
        Span<char> text = stackalloc char[12];
        value.TryFormat(text, out var length, default, CultureInfo.InvariantCulture);
        SetText(text[..length]);
    }

    /// <summary>Returns the link under a pixel of the window, counted from its lower left.</summary>
    public TextLink? LinkAt(Vector2 pixel)
    {
        if (Object.GetAbove<Canvas>() is not { } canvas) return null;
        var point = Rect.ToLocalPoint(new(canvas.FromPixels(pixel), 0));
        var area = Rect.Area;
        return _block.LinkAt(new(point.X - area.X, area.Max.Y - point.Y), SKRect.Create(area.Width, area.Height), Align);
    }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        if (_length >= 0) painter.Number(Characters, Role, box, OwnColor, Align);
        else painter.Text(_block, box, OwnColor, Align, Shadow);
    }

    protected override void OnDestroyed()
    {
        _block.Dispose();
        base.OnDestroyed();
    }

    private void Set<T>(T before, T now)
    {
        if (!EqualityComparer<T>.Default.Equals(before, now)) MarkLayout();
    }
}
