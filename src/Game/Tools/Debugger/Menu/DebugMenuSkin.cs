using System.Numerics;
using SkiaSharp;
using Vantra;
using Vantra.Gui;

namespace Game.Debug;

/// <summary>Applies a skin with controls for fingers, within the safe area of the screen, until it is disposed.</summary>
public sealed class DebugMenuSkin : IDisposable
{
    private GuiSkin? _defaultSkin, _debugSkin;

    public Color HighlightCol { get; set; } = new(.5f, .5f, .5f);
    public Color BgCol { get; set; } = new(0, 1, 0);

    /// <summary>Pixels from the upper left.</summary>
    public SKRect WindowRect { get; private set; }
    public SKRect ScreenRect { get; private set; }
    public int TopOffset { get; private set; }

    /// <summary>Fits the skin to the current size of the screen, and puts it in use.</summary>
    public GuiSkin Apply() => Apply(Window.Size, Window.SafeArea);

    /// <inheritdoc cref="Apply()"/>
    /// <param name="safeArea">Its y axis points up.</param>
    internal GuiSkin Apply(Vector2 screen, Area safeArea)
    {
        if (_debugSkin is null)
        {
            _defaultSkin = GuiLayout.Skin;
            _debugSkin = new(_defaultSkin);
            _debugSkin.Window.Background = _debugSkin.Window.OnBackground = Color.White;
            ScreenRect = SKRect.Create(screen.X, screen.Y);
        }
        var unit = MathF.Round(safeArea.Height / 25);
        var top = screen.Y - safeArea.Height - safeArea.Y;
        TopOffset = (int)MathF.Round(top + .5f * unit);
        WindowRect = SKRect.Create(safeArea.X, top + 3 * unit, safeArea.Width, safeArea.Height - 3 * unit);
        Resize(_debugSkin, unit, MathF.Round(safeArea.Width * .04f));
        return GuiLayout.Skin = _debugSkin;
    }

    public void Dispose()
    {
        if (_defaultSkin is not null) GuiLayout.Skin = _defaultSkin;
    }

    /// <summary>Sets the background of the controls that follow.</summary>
    public void BackgroundColor(bool highlight) => GuiLayout.BackgroundColor = highlight ? BgCol : HighlightCol;

    private void Resize(GuiSkin skin, float unit, float bar)
    {
        (skin.Button.FixedHeight, skin.Button.FontSize) = (2 * unit, unit);
        skin.Toggle.FontSize = unit;
        skin.Toggle.Padding = new(bar, bar, 0, 0);
        skin.Toggle.StretchesWidth = false;
        skin.Toggle.StretchesHeight = false;
        skin.Toggle.ShowsImageOnly = true;
        skin.Label.FontSize = skin.TextField.FontSize = unit;
        skin.VerticalScrollbar.FixedWidth = skin.VerticalScrollbarThumb.FixedWidth = bar;
        skin.HorizontalScrollbar.FixedHeight = skin.HorizontalScrollbarThumb.FixedHeight = bar;
        (skin.VerticalScrollbar.Margin, skin.HorizontalScrollbar.Margin) = (new((int)bar / 2, 0, 10, 0), new(0, (int)bar / 2, 0, 10));
        (skin.Window.FixedWidth, skin.Window.FixedHeight) = (WindowRect.Width, WindowRect.Height);
    }
}
