using System.Numerics;
using SkiaSharp;
using Vantra.Ui;

namespace Vantra.Gui;

/// <summary>
/// Draws the windows of developer tools over everything else, and passes them pointer and keys where they lie.
/// Without any windows, it does nothing.
/// </summary>
public sealed class GuiPass
{
    private const int MostTexts = 1000;

    private readonly Painter _painter = new();
    private readonly Dictionary<(string, float, bool, bool), TextBlock> _texts = [];
    private List<(int Id, SKRect Place)> _shown = [], _drawn = [];
    private readonly List<InputEvent> _keys = [];

    /// <summary>The pass of the game on this thread.</summary>
    public static GuiPass Current => GameLoop.Current.Part<GuiPass>();

    /// <summary>Raised once a frame, to draw windows with <see cref="GuiLayout"/>.</summary>
    public event Action? Drawing;

    internal GuiSkin Skin { get; set; } = new();
    internal Color Color { get; set; } = Color.White;
    internal Color BackgroundColor { get; set; } = Color.White;
    internal bool IsEnabled { get; set; } = true;

    /// <summary>Whether the controls are being measured, not drawn.</summary>
    internal bool IsMeasuring { get; private set; }

    /// <summary>The open groups, with the innermost on top.</summary>
    internal Stack<GuiGroup> Groups { get; } = [];

    /// <summary>The visible areas of the open scroll views. Nothing outside of them can be pressed.</summary>
    internal Stack<SKRect> Clips { get; } = [];

    /// <summary>Pixels from the upper left.</summary>
    internal Vector2 Pointer { get; private set; }
    internal Vector2 Moved { get; private set; }
    internal Vector2? DownAt { get; private set; }
    internal bool WentUp { get; private set; }
    internal float Wheel { get; set; }

    /// <summary>The control that the pointer holds.</summary>
    internal int Held { get; set; }
    /// <summary>The control that receives typed text.</summary>
    internal int Typing { get; set; }
    internal TextEditing Text { get; } = new();
    internal IReadOnlyList<InputEvent> Keys => _keys;

    internal int LastControl { get; set; }
    internal Vector2 Dragged { get; set; }
    private int _window;

    internal Painter Painter => _painter;

    /// <returns>Whether one of the windows used the event; the game must not see it then.</returns>
    internal bool Take(in InputEvent e)
    {
        if (_shown.Count == 0) return false;
        switch (e.Kind)
        {
            case InputKind.PointerMove or InputKind.PointerDown or InputKind.PointerUp or InputKind.Wheel:
                return TakePointer(e);
            case InputKind.KeyDown or InputKind.Text when Typing != 0:
                _keys.Add(e);
                return true;
            default:
                return Typing != 0 && e.Kind is InputKind.KeyUp or InputKind.Composition;
        }
    }

    public void Draw(SKCanvas canvas)
    {
        if (Drawing is null && _shown.Count == 0) return;
        Graphics.RequestRedraw();
        _painter.Begin(canvas, 1);
        foreach (var drawer in Delegate.EnumerateInvocationList(Drawing)) GameLoop.Run(drawer);
        (_shown, _drawn) = (_drawn, _shown); // a window that covers another one must be known before the other is drawn
        _drawn.Clear();
        if (WentUp) Held = 0;
        if (DownAt is not null && Held == 0) Typing = 0;
        Moved = default;
        DownAt = null;
        WentUp = false;
        Wheel = 0;
        _keys.Clear();
        if (_shown.Count == 0) Held = Typing = 0;
    }

    internal SKRect DrawWindow(int id, SKRect place, Action<int> content, string title, GuiStyle style)
    {
        if (style.FixedWidth > 0) place.Right = place.Left + style.FixedWidth;
        if (style.FixedHeight > 0) place.Bottom = place.Top + style.FixedHeight;
        _drawn.Add((id, place));
        (_window, Dragged) = (id, default);
        var heading = title.Length > 0 ? GetText(title, style).LineHeight : 0;
        var root = new GuiGroup(isRow: false, style.Padding with { Top = style.Padding.Top + heading });

        var (before, colors, isEnabled) = (Groups.Count, (Color, BackgroundColor), IsEnabled);
        try
        {
            IsMeasuring = true;
            Run();
            root.Arrange(place);
            (IsMeasuring, (Color, BackgroundColor), IsEnabled) = (false, colors, isEnabled);
            Paint(style, place, "");
            if (heading > 0) _painter.Text(GetText(title, style), place with { Left = place.Left + style.Padding.Left, Top = place.Top + style.Padding.Top }, align: Align.TopLeft);
            _painter.Canvas.Save();
            _painter.Canvas.ClipRect(place);
            try { Run(); }
            finally { _painter.Canvas.Restore(); }
        }
        finally
        {
            while (Groups.Count > before) Groups.Pop(); // an exception leaves groups open
            Clips.Clear();
            (IsMeasuring, (Color, BackgroundColor), IsEnabled) = (false, colors, isEnabled);
        }
        place.Offset(Dragged.X, Dragged.Y);
        return place;

        void Run()
        {
            LastControl = 0;
            Groups.Push(root);
            content(id);
            Groups.Pop();
        }
    }

    /// <summary>Whether a point lies in a place of this window that no other window covers.</summary>
    internal bool IsAt(Vector2? point, SKRect place) =>
        point is { } at && place.Contains(at.X, at.Y) && WindowAt(at) == _window && (!Clips.TryPeek(out var clip) || clip.Contains(at.X, at.Y));

    /// <summary>Returns a number for the next control. It is the same in every frame, as long as the same controls precede it.</summary>
    internal int NextControl() => HashCode.Combine(_window, ++LastControl) | 1;

    internal void Paint(GuiStyle style, SKRect place, string text, bool isOn = false)
    {
        var strength = IsEnabled ? 1 : .45f;
        if ((isOn ? style.OnBackground ?? style.Background : style.Background) is { } background)
            _painter.Fill(place, Multiply(Multiply(background, BackgroundColor), Color).WithAlpha(background.A * BackgroundColor.A * Color.A * strength));
        if (text.Length == 0 || style.ShowsImageOnly) return;
        var inner = new SKRect(place.Left + style.Padding.Left, place.Top + style.Padding.Top, place.Right - style.Padding.Right, place.Bottom - style.Padding.Bottom);
        _painter.Text(GetText(text, style), inner, Multiply(style.TextColor, Color).WithAlpha(style.TextColor.A * Color.A * strength), style.Alignment);
    }

    /// <summary>Caches texts, so that they are not shaped in every frame.</summary>
    internal TextBlock GetText(string text, GuiStyle style)
    {
        var key = (text, style.Size, style.IsBold, style.HasRichText);
        if (_texts.TryGetValue(key, out var block)) return block;
        if (_texts.Count >= MostTexts)
        {
            foreach (var old in _texts.Values) old.Dispose();
            _texts.Clear();
        }
        return _texts[key] = new() { Text = text, Style = new(style.Size, style.IsBold ? 700 : 500, 80), HasMarkup = style.HasRichText, Fit = TextFit.Cut };
    }

    private static Color Multiply(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Returns the topmost window at a point, which is the one that is drawn last.</summary>
    private int WindowAt(Vector2 point) => _shown.FindLast(window => window.Place.Contains(point.X, point.Y)).Id;

    private bool TakePointer(in InputEvent e)
    {
        if (e.Kind == InputKind.Wheel)
        {
            if (!IsOver(Pointer)) return false;
            Wheel += e.Position.Y;
            return true;
        }
        var at = new Vector2(e.Position.X, Window.Size.Y - e.Position.Y);
        if (Held != 0) Moved += at - Pointer;
        Pointer = at;
        var isOver = IsOver(at);
        if (e.Kind == InputKind.PointerDown && isOver) DownAt = at;
        if (e.Kind == InputKind.PointerDown && !isOver) Typing = 0;
        if (e.Kind != InputKind.PointerUp) return isOver || Held != 0;
        var isOwn = Held != 0 || DownAt is not null;
        WentUp = isOwn;
        return isOwn;
    }

    private bool IsOver(Vector2 point) => _shown.Exists(window => window.Place.Contains(point.X, point.Y));
}
