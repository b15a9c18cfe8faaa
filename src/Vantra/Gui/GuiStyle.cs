using SkiaSharp;
using Vantra.Ui;

namespace Vantra.Gui;

/// <summary>
/// Appearance and layout of one kind of control in developer tools. All lengths are pixels of the window.
/// <c>style with { }</c> is a copy.
/// </summary>
public sealed record GuiStyle
{
    /// <summary>Null for none. The GUI's background colour is multiplied into it.</summary>
    public Color? Background { get; set; }

    /// <summary>For controls that are on, or held down.</summary>
    public Color? OnBackground { get; set; }
    public Color TextColor { get; set; } = Style.Text;

    /// <summary>0 for a size that suits the window.</summary>
    public float FontSize { get; set; }
    public bool IsBold { get; set; }
    public bool HasRichText { get; set; }
    public bool ShowsImageOnly { get; set; }
    public Align Alignment { get; set; } = Align.MiddleLeft;

    /// <summary>Between two controls, the wider margin of both applies.</summary>
    public Padding Margin { get; set; } = new(4);
    public Padding Padding { get; set; }

    /// <summary>0 for the width of the content.</summary>
    public float FixedWidth { get; set; }
    public float FixedHeight { get; set; }

    /// <summary>Whether it takes the space that is left in its group.</summary>
    public bool StretchesWidth { get; set; }
    public bool StretchesHeight { get; set; }

    internal float Size => FontSize > 0 ? FontSize : MathF.Round(Window.Size.Y / 45);

    /// <summary>Returns the size of a control with this text.</summary>
    public SKSize CalcSize(string text) => new(
        FixedWidth > 0 ? FixedWidth : GuiPass.Current.GetText(text, this).PreferredWidth + Padding.Width,
        FixedHeight > 0 ? FixedHeight : MathF.Ceiling(1.2f * Size) + Padding.Height);
}

/// <summary>A style for each kind of control. For another look, set a changed copy in place of the current skin.</summary>
public sealed class GuiSkin
{
    private static readonly Color Dark = Style.Night.WithAlpha(.88f);

    public GuiSkin() { }

    public GuiSkin(GuiSkin source)
    {
        Box = source.Box with { };
        Button = source.Button with { };
        Label = source.Label with { };
        Toggle = source.Toggle with { };
        TextField = source.TextField with { };
        Window = source.Window with { };
        ScrollView = source.ScrollView with { };
        HorizontalScrollbar = source.HorizontalScrollbar with { };
        HorizontalScrollbarThumb = source.HorizontalScrollbarThumb with { };
        VerticalScrollbar = source.VerticalScrollbar with { };
        VerticalScrollbarThumb = source.VerticalScrollbarThumb with { };
        HorizontalSlider = source.HorizontalSlider with { };
        HorizontalSliderThumb = source.HorizontalSliderThumb with { };
    }

    public GuiStyle Box { get; } = new() { Background = Style.Raised, Padding = new(8) };
    public GuiStyle Button { get; } = new() { Background = new(.3f, .34f, .4f), OnBackground = Style.QuietText, Alignment = Align.Center, Padding = new(12, 6) };
    public GuiStyle Label { get; } = new() { Padding = new(2) };
    public GuiStyle Toggle { get; } = new() { Background = Style.Off, OnBackground = Style.Go, Padding = new(2) };
    public GuiStyle TextField { get; } = new() { Background = Style.Ink, OnBackground = Style.Off, Padding = new(8, 6), StretchesWidth = true };
    public GuiStyle Window { get; } = new() { Background = Dark, Padding = new(12) };
    public GuiStyle ScrollView { get; } = new() { StretchesWidth = true, StretchesHeight = true };
    public GuiStyle HorizontalScrollbar { get; } = new() { Background = Style.Track, FixedHeight = 12 };
    public GuiStyle HorizontalScrollbarThumb { get; } = new() { Background = Style.QuietText, FixedHeight = 12 };
    public GuiStyle VerticalScrollbar { get; } = new() { Background = Style.Track, FixedWidth = 12 };
    public GuiStyle VerticalScrollbarThumb { get; } = new() { Background = Style.QuietText, FixedWidth = 12 };
    public GuiStyle HorizontalSlider { get; } = new() { Background = Style.Track, FixedHeight = 20, StretchesWidth = true };
    public GuiStyle HorizontalSliderThumb { get; } = new() { Background = Style.SecondText, FixedWidth = 20 };
}
