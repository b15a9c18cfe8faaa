using SkiaSharp;

namespace Vantra.Ui;

public enum FieldContent
{
    Any,

    /// <summary>Digits alone.</summary>
    Number,

    /// <summary>Digits and the letters from A to Z.</summary>
    Code,

    /// <summary>Letters, digits and the special characters of an address.</summary>
    Email,

    /// <summary>Shown as dots.</summary>
    Secret,
}

/// <summary>A text that the player types. While it is in use no key reaches the screen or the game.</summary>
public sealed class InputField : Control, IPointerDrag
{
    private const float SidePadding = 20, IconSize = 28, CaretWidth = 3;
    private const double BlinkSeconds = 1.06;

    private readonly TextEditing _editing = new();
    private readonly TextBlock _text = new() { HasMarkup = false, IsGrowing = true, Fit = TextFit.Spill, Style = Style.FieldText };
    private readonly TextBlock _placeholder = new() { HasMarkup = false, Style = Style.FieldText };
    private string _composition = "";
    private string _textAtStart = "";
    private double _lastEdit;
    private SKRect _textBox;

    /// <summary>How far the text is moved to the left, or up in a field with several lines.</summary>
    private float _scroll;

    /// <summary>Setting it raises <see cref="Changed"/> when the text differs.</summary>
    [Authored] public string Text { get => _editing.Text; set => Set(value, isSilent: false); }
    [Authored] public string Placeholder { get => _placeholder.Text; set { _placeholder.Text = value; MarkPaint(); } }
    [Authored(Optional = true)] public Sprite? Icon { get; set => SetPaint(ref field, value); }
    [Authored] public FieldContent Content { get; set => SetPaint(ref field, value); }
    [Authored] public bool IsReadOnly { get; set; }

    /// <summary>Whether Return begins a new line instead of ending the input.</summary>
    [Authored] public bool IsMultiline { get => _text.Wraps; set { _text.Wraps = value; MarkPaint(); } }

    /// <summary>Maximum number of characters, as people count them; 0 for no limit.</summary>
    [Authored] public int Limit { get => _editing.Limit; set => _editing.Limit = value; }

    public event Action<string>? Changed;

    /// <summary>Raised when the player left the field with a changed text, or pressed Return.</summary>
    public event Action<string>? Ended;

    /// <summary>Raised by Return in a field with one line.</summary>
    public event Action<string>? Submitted;

    public void SetSilently(string text) => Set(text, isSilent: true);

    /// <summary>Puts the caret into the field, as a click does.</summary>
    public void Focus() => UserInterface.Current.Select(this);

    /// <summary>Asks for text input again when a gamepad's main button is pressed: a handheld shows its own keyboard each time.</summary>
    internal void AskForKeyboard()
    {
        Desktop.EndText();
        Desktop.BeginText(PixelArea());
    }

    protected internal override void OnSelected(bool isSelected)
    {
        (_composition, _lastEdit) = ("", GameTime.UnscaledNow);
        if (isSelected)
        {
            _textAtStart = Text;
            Desktop.BeginText(PixelArea());
            return;
        }
        Desktop.EndText();
        if (_textAtStart != Text) Ended?.Invoke(Text);
    }

    /// <returns>Whether the field used the event; only keys that leave the field are passed on.</returns>
    internal bool Take(in InputEvent e)
    {
        _lastEdit = GameTime.UnscaledNow;
        MarkPaint();
        switch (e.Kind)
        {
            case InputKind.Text:
                _composition = "";
                Type(e.Text ?? "");
                return true;
            case InputKind.Composition:
                _composition = e.Text ?? "";
                return true;
            case InputKind.KeyDown:
                return Press(e.Key, e.Modifiers);
            default:
                return true;
        }
    }

    /// <summary>Returns the field's area in the window, beside which an input method opens.</summary>
    private Area PixelArea()
    {
        var scale = Object.GetAbove<Canvas>()?.Scale ?? 1;
        var corner = Rect.ToWorldPoint(new(Rect.Area.Min, 0)) * scale;
        return new(new(corner.X, corner.Y), Rect.Size * scale);
    }

    private bool Press(Key key, KeyModifiers modifiers)
    {
        var selects = modifiers.HasFlag(KeyModifiers.Shift);
        var isCommand = (modifiers & (KeyModifiers.Control | KeyModifiers.Command)) != 0;
        switch (key)
        {
            case Key.Left: _editing.Move(-1, isCommand, selects); break;
            case Key.Right: _editing.Move(1, isCommand, selects); break;
            case Key.Up when IsMultiline: MoveToLine(-1, selects); break;
            case Key.Down when IsMultiline: MoveToLine(1, selects); break;
            case Key.Home: _editing.MoveTo(0, selects); break;
            case Key.End: _editing.MoveTo(Text.Length, selects); break;
            case Key.Backspace: Edit(() => _editing.Delete(-1, isCommand)); break;
            case Key.Delete: Edit(() => _editing.Delete(1, isCommand)); break;
            case Key.A when isCommand: _editing.SelectAll(); break;
            case Key.C when isCommand: Copy(); break;
            case Key.X when isCommand:
                Copy();
                Edit(() => _editing.Insert(""));
                break;
            case Key.V when isCommand: Type(Desktop.Clipboard); break;
            case Key.Return when IsMultiline: Type("\n"); break;
            case Key.Return:
                _textAtStart = Text;
                Submitted?.Invoke(Text);
                Ended?.Invoke(Text);
                break;
            case Key.Tab or Key.Escape: // the interface leaves the field
                return false;
        }
        return true;
    }

    private void MoveToLine(int down, bool selects)
    {
        var place = _text.CaretAt(_editing.Caret, _textBox, TextAlign);
        _editing.MoveTo(_text.CharacterAt(new(place.X, place.Y + (down + .5f) * _text.LineHeight), _textBox, TextAlign), selects);
    }

    private void Copy()
    {
        if (_editing.HasSelection && Content != FieldContent.Secret) Desktop.Clipboard = _editing.Selection;
    }

    private void Type(string text)
    {
        if (!IsMultiline) text = text.Trim('\r', '\n').ReplaceLineEndings(" "); // keeps the words of pasted lines apart
        var allowed = string.Concat(text.Where(IsAllowed));
        if (allowed.Length > 0) Edit(() => _editing.Insert(allowed));
    }

    private bool IsAllowed(char character) => Content switch
    {
        _ when character == '\n' => IsMultiline,
        _ when char.IsControl(character) => false,
        FieldContent.Number => char.IsAsciiDigit(character),
        FieldContent.Code => char.IsAsciiLetterOrDigit(character),
        FieldContent.Email => char.IsAsciiLetterOrDigit(character) || "@.-_+".Contains(character),
        _ => true,
    };

    private void Edit(Action change)
    {
        if (IsReadOnly || !IsUsable) return;
        var before = Text;
        change();
        if (before != Text) Changed?.Invoke(Text);
    }

    private void Set(string text, bool isSilent)
    {
        if (text == Text) return;
        _editing.Set(text);
        MarkPaint();
        if (!isSilent) Changed?.Invoke(text);
    }

    protected override void OnPress(PointerEvent e) => MoveCaretTo(e, selects: false);
    void IPointerDrag.OnBeginDrag(PointerEvent e) { }
    void IPointerDrag.OnDrag(PointerEvent e) => MoveCaretTo(e, selects: true);
    void IPointerDrag.OnEndDrag(PointerEvent e) { }

    private void MoveCaretTo(PointerEvent e, bool selects)
    {
        if (e.Canvas is not { } canvas) return;
        var point = canvas.FromPixels(e.Position);
        _editing.MoveTo(_text.CharacterAt(new(point.X, canvas.Box.Height - point.Y), _textBox, TextAlign), selects);
        _lastEdit = GameTime.UnscaledNow;
        MarkPaint();
    }

    private Align TextAlign => IsMultiline ? Align.TopLeft : Align.MiddleLeft;

    protected internal override void Draw(Painter painter, SKRect box)
    {
        var isInUse = IsSelected || ShownState == ControlState.Pressed;
        painter.Box(isInUse || IsHovered ? Style.FieldInUse : Style.Field, box);
        if (!IsInteractable || !painter.IsEnabled) painter.Opacity *= .45f;

        var inner = new SKRect(box.Left + SidePadding, box.Top, box.Right - SidePadding, box.Bottom);
        if (IsMultiline) inner.Inflate(0, -14);
        if (Icon is { } icon)
        {
            icon.Draw(painter, new SKRect(inner.Left, inner.MidY - IconSize / 2, inner.Left + IconSize, inner.MidY + IconSize / 2), Style.SecondText);
            inner.Left += IconSize + 14;
        }

        painter.Canvas.Save();
        painter.Canvas.ClipRect(painter.Snap(inner with { Left = inner.Left - CaretWidth, Right = inner.Right + CaretWidth }));
        DrawText(painter, inner, isInUse);
        painter.Canvas.Restore();
    }

    private void DrawText(Painter painter, SKRect inner, bool isInUse)
    {
        var caret = _editing.Caret + _composition.Length;
        var shown = Text.Insert(_editing.Caret, _composition);
        _text.Text = Content == FieldContent.Secret ? new string('•', shown.Length) : shown;
        if (shown.Length == 0)
            painter.Text(_placeholder, inner, Style.QuietText, TextAlign);

        // A text that is too long scrolls so that the caret stays visible.
        var place = _text.CaretAt(caret, inner, TextAlign);
        _scroll = !isInUse ? 0 : IsMultiline ? ScrollLines(place.Y, shown.Length, inner) : Math.Clamp(_scroll, place.X - inner.Right, place.X - inner.Left);
        var shift = IsMultiline ? new SKPoint(0, -_scroll) : new(-_scroll, 0);
        _textBox = inner;
        _textBox.Offset(shift);
        place += shift;

        if (isInUse && _editing.HasSelection) DrawSelection(painter);
        painter.Text(_text, _textBox, Style.Text, TextAlign);
        if (!isInUse) return;
        MarkPaint();
        var isOn = (GameTime.UnscaledNow - _lastEdit) % BlinkSeconds < BlinkSeconds / 2;
        if (!isOn) return;
        var middle = place.Y + _text.LineHeight / 2;
        painter.Fill(new SKRect(place.X + 1, middle - 16, place.X + 1 + CaretWidth, middle + 16), Style.Go);
    }

    private float ScrollLines(float caretTop, int length, SKRect inner)
    {
        var hidden = MathF.Max(0, _text.CaretAt(length, inner, TextAlign).Y + _text.LineHeight - inner.Bottom);
        return MathF.Min(MathF.Max(MathF.Min(_scroll, hidden), caretTop + _text.LineHeight - inner.Bottom), caretTop - inner.Top);
    }

    private void DrawSelection(Painter painter)
    {
        var from = _text.CaretAt(_editing.SelectionStart, _textBox, TextAlign);
        var to = _text.CaretAt(_editing.SelectionEnd, _textBox, TextAlign);
        for (var y = from.Y; y <= to.Y; y += _text.LineHeight)
        {
            var left = y == from.Y ? from.X : _textBox.Left;
            var right = y + 1 > to.Y ? to.X : _textBox.Right;
            painter.Fill(new SKRect(left, y, right, y + _text.LineHeight).Standardized, Style.Go.WithAlpha(.28f), 3);
        }
    }

    protected override void OnDestroyed()
    {
        _text.Dispose();
        _placeholder.Dispose();
        base.OnDestroyed();
    }
}
