using System.Numerics;
using SkiaSharp;

namespace Vantra.Gui;

/// <summary>
/// The controls of developer tools, in immediate mode: a call draws a control and returns what the user did with it, so a
/// window is plain code that runs in each frame:
/// <code>if (GuiLayout.Button("Win")) Win();</code>
/// </summary>
public static class GuiLayout
{
    public static GuiSkin Skin { get => Pass.Skin; set => Pass.Skin = value; }

    /// <summary>Multiplied into the colours of all controls that follow.</summary>
    public static Color Color { get => Pass.Color; set => Pass.Color = value; }
    public static Color BackgroundColor { get => Pass.BackgroundColor; set => Pass.BackgroundColor = value; }

    /// <summary>Whether the controls that follow can be used.</summary>
    public static bool Enabled { get => Pass.IsEnabled; set => Pass.IsEnabled = value; }

    private static GuiPass Pass => GuiPass.Current;

    /// <param name="place">Pixels from the upper left.</param>
    /// <param name="content">Called with the id, twice a frame. It must create the same controls each time.</param>
    /// <returns>The place of the window in the next frame, since the user may have dragged it.</returns>
    public static SKRect Window(int id, SKRect place, Action<int> content, string title = "", GuiStyle? style = null) =>
        Pass.DrawWindow(id, place, content, title, style ?? Skin.Window);

    /// <summary>Lets the user drag the window by every part that is not covered by one of the controls before this call.</summary>
    public static void DragWindow()
    {
        var pass = Pass;
        if (pass.IsMeasuring) return;
        var control = pass.NextControl();
        if (pass.Held == 0 && pass.IsAt(pass.DownAt, pass.Groups.Peek().Place)) pass.Held = control;
        if (pass.Held == control) pass.Dragged = pass.Moved;
    }

    public static void Label(string text, GuiStyle? style = null, params ReadOnlySpan<GuiOption> options) => Draw(text, style ?? Skin.Label, options);
    public static void Box(string text, GuiStyle? style = null, params ReadOnlySpan<GuiOption> options) => Draw(text, style ?? Skin.Box, options);

    /// <returns>Whether it was clicked.</returns>
    public static bool Button(string text, GuiStyle? style = null, params ReadOnlySpan<GuiOption> options)
    {
        style ??= Skin.Button;
        return Reserve(style, style.CalcSize(text), options) is { } place && Press(place, style, text);
    }

    /// <returns>Whether it is on now.</returns>
    public static bool Toggle(bool value, string text, GuiStyle? style = null, params ReadOnlySpan<GuiOption> options)
    {
        style ??= Skin.Toggle;
        var (size, side) = (style.CalcSize(text), style.Size);
        size.Width = text.Length == 0 || style.ShowsImageOnly ? side + style.Padding.Width : size.Width + 1.4f * side;
        if (Reserve(style, size, options) is not { } place) return value;
        var box = SKRect.Create(place.Left + style.Padding.Left, place.MidY - side / 2, side, side);
        if (Press(place, style, "", value, box)) value = !value;
        if (!style.ShowsImageOnly) Pass.Paint(style with { Background = null, OnBackground = null }, place with { Left = box.Right + .4f * side }, text);
        return value;
    }

    /// <returns>The text as it is now.</returns>
    public static string TextField(string text, GuiStyle? style = null, params ReadOnlySpan<GuiOption> options) =>
        TextField(text, static typed => typed, style, options);

    /// <param name="show">
    /// Returns how the caller shows a typed text. The typed text stays in the field as long as this equals <paramref name="text"/>,
    /// so that a number can be typed character by character.
    /// </param>
    internal static string TextField(string text, Func<string, string> show, GuiStyle? style, ReadOnlySpan<GuiOption> options)
    {
        style ??= Skin.TextField;
        if (Reserve(style, style.CalcSize(text), options) is not { } place) return text;
        var pass = Pass;
        var control = pass.NextControl();
        var editing = pass.Text;
        if (pass.IsEnabled && pass.IsAt(pass.DownAt, place))
        {
            if (pass.Typing != control) editing.Set(text);
            (pass.Held, pass.Typing) = (control, control);
        }
        if (pass.Typing != control)
        {
            pass.Paint(style, place, text);
            return text;
        }
        if (editing.Text != text && show(editing.Text) != text) editing.Set(text);
        foreach (var e in pass.Keys)
        {
            if (e.Kind == InputKind.Text) editing.Insert(e.Text ?? "");
            else if (e.Key is Key.Return or Key.Escape or Key.Tab) pass.Typing = 0;
            else if (e.Key is Key.Backspace or Key.Delete) editing.Delete(e.Key == Key.Delete ? 1 : -1, isWord: false);
            else if (e.Key is Key.Left or Key.Right) editing.Move(e.Key == Key.Right ? 1 : -1, isWord: false, selects: false);
            else if (e.Key == Key.V && (e.Modifiers & (KeyModifiers.Control | KeyModifiers.Command)) != 0) editing.Insert(Desktop.Clipboard);
        }
        pass.Paint(style, place, editing.Text, isOn: true);
        var caret = place.Left + style.Padding.Left + pass.GetText(editing.Text[..editing.Caret], style).PreferredWidth;
        pass.Painter.Fill(SKRect.Create(caret, place.Top + 4, 2, place.Height - 8), style.TextColor);
        return editing.Text;
    }

    public static float HorizontalSlider(float value, float from, float to, params ReadOnlySpan<GuiOption> options)
    {
        var (track, thumb) = (Skin.HorizontalSlider, Skin.HorizontalSliderThumb);
        return Reserve(track, new(5 * thumb.FixedWidth, track.FixedHeight), options) is { } place
            ? Slide(place, value, from, to, thumb.FixedWidth, isUpright: false, track, thumb) : value;
    }

    /// <summary>Places controls side by side until the scope ends.</summary>
    public static Scope Horizontal(params ReadOnlySpan<GuiOption> options) => Begin(new GuiGroup(isRow: true) { StretchesWidth = true }, options);

    /// <summary>Places controls one below the other until the scope ends.</summary>
    public static Scope Vertical(params ReadOnlySpan<GuiOption> options) => Begin(new GuiGroup(isRow: false) { StretchesWidth = true }, options);

    /// <summary>Shows a part of the controls that follow, until the scope ends.</summary>
    /// <param name="position">Pixels of the content before the visible part.</param>
    public static Scope ScrollView(ref Vector2 position, bool alwaysHorizontal = false, bool alwaysVertical = false, GuiStyle? style = null, params ReadOnlySpan<GuiOption> options)
    {
        var pass = Pass;
        style ??= Skin.ScrollView;
        if (pass.IsMeasuring)
        {
            var frame = new GuiScroll { Margin = style.Margin, StretchesWidth = style.StretchesWidth, StretchesHeight = style.StretchesHeight };
            foreach (var option in options) option.Apply(frame);
            pass.Groups.Peek().Add(frame);
            pass.Groups.Push(frame.Content);
            return new(pass, null);
        }
        if (pass.Groups.Peek().Next<GuiScroll>() is not { } view) return Begin(new GuiGroup(isRow: false), []);

        var (place, size) = (view.Place, view.Content.Measure());
        float barWidth = Skin.VerticalScrollbar.FixedWidth, barHeight = Skin.HorizontalScrollbar.FixedHeight;
        var (isUpright, isLevel) = (alwaysVertical || size.Height > place.Height, alwaysHorizontal || size.Width > place.Width);
        if (isUpright) place.Right -= barWidth;
        if (isLevel) place.Bottom -= barHeight;
        if (pass.IsAt(pass.Pointer, place)) (position.Y, pass.Wheel) = (position.Y - 3 * Skin.Label.Size * pass.Wheel, 0);
        if (isUpright) position.Y = Scroll(new(place.Right, place.Top, place.Right + barWidth, place.Bottom), position.Y, size.Height, isUpright: true);
        if (isLevel) position.X = Scroll(new(place.Left, place.Bottom, place.Right, place.Bottom + barHeight), position.X, size.Width, isUpright: false);
        position = Vector2.Clamp(position, Vector2.Zero, Vector2.Max(Vector2.Zero, new(size.Width - place.Width, size.Height - place.Height)));

        view.Content.Arrange(SKRect.Create(place.Left - position.X, place.Top - position.Y, MathF.Max(size.Width, place.Width), size.Height));
        pass.Painter.Canvas.Save();
        pass.Painter.Canvas.ClipRect(place);
        pass.Clips.Push(place);
        pass.Groups.Push(view.Content);
        return new(pass, null);
    }

    private static Scope Begin(GuiGroup group, scoped ReadOnlySpan<GuiOption> options)
    {
        var pass = Pass;
        if (pass.IsMeasuring) pass.Groups.Peek().Add(group);
        else group = pass.Groups.Peek().Next<GuiGroup>() ?? group;
        pass.Groups.Push(group);
        if (pass.IsMeasuring) group.Options = [.. options];
        return new(pass, group);
    }

    private static void Draw(string text, GuiStyle style, ReadOnlySpan<GuiOption> options)
    {
        if (Reserve(style, style.CalcSize(text), options) is { } place) Pass.Paint(style, place, text);
    }

    /// <returns>Null while the controls are measured.</returns>
    private static SKRect? Reserve(GuiStyle style, SKSize size, ReadOnlySpan<GuiOption> options)
    {
        if (!Pass.IsMeasuring) return Pass.Groups.Peek().Next<GuiEntry>()?.Place;
        var entry = new GuiEntry { Size = size, Margin = style.Margin, StretchesWidth = style.StretchesWidth, StretchesHeight = style.StretchesHeight };
        foreach (var option in options) option.Apply(entry);
        Pass.Groups.Peek().Add(entry);
        return null;
    }

    private static bool Press(SKRect place, GuiStyle style, string text, bool isOn = false, SKRect? box = null)
    {
        var pass = Pass;
        var control = pass.NextControl();
        if (pass.IsEnabled && pass.IsAt(pass.DownAt, place)) pass.Held = control;
        pass.Paint(style, box ?? place, text, isOn || pass.Held == control);
        return pass.WentUp && pass.Held == control && pass.IsAt(pass.Pointer, place);
    }

    private static float Scroll(SKRect bar, float position, float length, bool isUpright)
    {
        var (shown, thumb) = (isUpright ? bar.Height : bar.Width, isUpright ? Skin.VerticalScrollbarThumb : Skin.HorizontalScrollbarThumb);
        return Slide(bar, position, 0, MathF.Max(0, length - shown), Math.Clamp(shown * shown / MathF.Max(length, 1), MathF.Min(24, shown), shown), isUpright,
            isUpright ? Skin.VerticalScrollbar : Skin.HorizontalScrollbar, thumb);
    }

    private static float Slide(SKRect place, float value, float from, float to, float thumbLength, bool isUpright, GuiStyle track, GuiStyle thumb)
    {
        var pass = Pass;
        var control = pass.NextControl();
        if (pass.IsEnabled && pass.IsAt(pass.DownAt, place)) pass.Held = control;
        var (start, room) = isUpright ? (place.Top, place.Height - thumbLength) : (place.Left, place.Width - thumbLength);
        if (pass.Held == control && room > 0)
            value = from + (to - from) * Math.Clamp(((isUpright ? pass.Pointer.Y : pass.Pointer.X) - start - thumbLength / 2) / room, 0, 1);
        var at = start + (to == from ? 0 : room * Math.Clamp((value - from) / (to - from), 0, 1));
        pass.Paint(track, place, "");
        pass.Paint(thumb, isUpright ? new(place.Left, at, place.Right, at + thumbLength) : new(at, place.Top, at + thumbLength, place.Bottom), "", pass.Held == control);
        return value;
    }

    /// <summary>Ends a group or a scroll view.</summary>
    public readonly ref struct Scope
    {
        private readonly GuiPass _pass;
        private readonly GuiGroup? _group;

        /// <param name="group">Null for a scroll view.</param>
        internal Scope(GuiPass pass, GuiGroup? group) => (_pass, _group) = (pass, group);

        public void Dispose()
        {
            _pass.Groups.Pop();
            if (_pass.IsMeasuring) _group?.ComputeSize();
            else if (_group is null)
            {
                _pass.Clips.Pop();
                _pass.Painter.Canvas.Restore();
            }
        }
    }
}
