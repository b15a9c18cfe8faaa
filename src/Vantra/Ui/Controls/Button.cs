using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// Runs an action when it is pressed. It may have an icon, a text and a price, or any children, which are drawn in its ink:
/// <code>new Button { Role = Style.Primary, Icon = Icon.Flag, Text = "Race" }</code>
/// </summary>
public sealed class Button : Control, IPointerClick, IHasContentSize, IHasText, ISharesTextSize
{
    /// <summary>A press that comes sooner after a change was meant for what was there before, because players need longer to react.</summary>
    internal const double ReactionSeconds = .25;

    /// <summary>The same for the second press of a double press.</summary>
    internal const double RestSeconds = .5;

    private readonly ButtonContent _content = new();
    private double _restsUntil = double.NegativeInfinity, _ignoresSecondUntil = double.NegativeInfinity;
    private bool _isTooEarly;
    private Action? _pressed;
    private int _releasedIn;

    [Authored] public ControlStyle Role { get; set => SetPaint(ref field, value); } = Style.Secondary;
    [Authored(Optional = true)] public Sprite? Icon { get => _content.Icon; set => SetContent(_content.Icon, _content.Icon = value); }
    [Authored] public string Text { get => _content.Text; set => SetContent(_content.Text, _content.Text = value); }

    /// <summary>After the text: a coin, an arrow.</summary>
    [Authored(Optional = true)] public Sprite? EndIcon { get => _content.EndIcon; set => SetContent(_content.EndIcon, _content.EndIcon = value); }

    /// <summary>After the second icon: the amount of a price.</summary>
    [Authored] public string EndText { get => _content.EndText; set => SetContent(_content.EndText, _content.EndText = value); }

    /// <summary>Colour of <see cref="EndText"/> alone; null for the button's ink.</summary>
    [Authored(Optional = true)] public Color? EndColor { get => _content.EndColor; set { _content.EndColor = value; MarkPaint(); } }

    /// <summary>Whether a dot, at the content or on the box, shows that something is new.</summary>
    [Authored] public bool HasNews { get => _content.HasNews; set { _content.HasNews = value; MarkPaint(); } }

    /// <summary>Null for the text style of the role, or for one that depends on the button's height.</summary>
    [Authored(Optional = true)] public TextStyle? TextRole { get; set => SetLayout(ref field, value); }

    /// <summary>Horizontal position of the content.</summary>
    [Authored] public Align Align { get; set => SetPaint(ref field, value); } = Align.Center;

    /// <summary>Whether it is shown as the chosen one of several.</summary>
    public bool IsChosen { get; set => SetPaint(ref field, value); }

    /// <summary>
    /// Whether it ignores the second press of a double press for half a second after it has appeared, or a popup over it began to close. For
    /// buttons that pay or decide for good: that press was meant for what was there before. Any other press is meant for the button.
    /// </summary>
    [Authored] public bool RestsAtFirst { get; set; }

    /// <summary>The call that a template binds to the click; <see cref="SetAction"/> does not change it.</summary>
    [Authored(Optional = true)] public AuthoredCall? OnClick { get; set; }

    /// <summary>Raised when the button was pressed and released while it can be used.</summary>
    public event Action? Clicked;

    public float ContentWidth => _content.Measure(TextFor(Rect.Size.Y)) + (Role.Normal.Box is null ? 0 : 2 * ButtonContent.Padding);
    public float ContentHeight(float width) => 88;

    private TextStyle TextFor(float height) => TextRole ?? Role.Text ?? Style.ActionFor(height);

    private float LeastPadding => Role.Normal.Box is null ? 0 : ButtonContent.LeastPadding;

    TextStyle? ISharesTextSize.FullType => Text.Length == 0 ? null : TextFor(Rect.Size.Y);
    float ISharesTextSize.OwnScale => _content.ScaleFor(TextFor(Rect.Size.Y), Rect.Size.X - 2 * LeastPadding);

    /// <summary>Replaces all handlers of <see cref="Clicked"/>; null removes them.</summary>
    public void SetAction(Action? action) => Clicked = action;

    /// <summary>Ignores presses that are meant for what was there before, because the button has just changed its meaning or replaced another one.</summary>
    /// <param name="seconds">How long players need to see the change.</param>
    public void IgnorePressesBriefly(double seconds = ReactionSeconds)
    {
        _restsUntil = GameTime.UnscaledNow + seconds;
        IgnoreSecondPress();
    }

    /// <summary>Ignores the second press of a double press for half a second.</summary>
    public void IgnoreSecondPress() => _ignoresSecondUntil = GameTime.UnscaledNow + RestSeconds;

    protected internal override void OnEnable()
    {
        base.OnEnable();
        if (RestsAtFirst) IgnoreSecondPress();
    }

    protected override void OnPress(PointerEvent e) =>
        (_isTooEarly, _pressed) = (GameTime.UnscaledNow < (Input.IsSecondPress ? _ignoresSecondUntil : _restsUntil), Clicked);

    protected override void OnRelease(PointerEvent e) => _releasedIn = Frame.Number;

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (!Accepts(e) || _isTooEarly) return;
        OnClick?.Invoke();
        // A repaint since the press may have given the button to another row of a list.
        var action = Clicked is not null && _releasedIn == Frame.Number ? _pressed ?? Clicked : Clicked;
        action?.Invoke();
    }

    protected internal override float PressedScale => Role.PressedScale;

    protected internal override void Draw(Painter painter, SKRect box)
    {
        DrawLook(painter, box, Role, IsChosen);
        _content.Draw(painter, box, TextFor(box.Height), ButtonContent.SharedScale(Rect, this), LeastPadding, Align);
    }

    protected internal override bool Contains(Vector2 point, SKRect box) =>
        Role.Normal.Box is { IsSlanted: true } ? SlantedContains(point, box) : base.Contains(point, box);

    private void SetContent<T>(T before, T now)
    {
        if (!EqualityComparer<T>.Default.Equals(before, now)) MarkLayout();
    }
}
