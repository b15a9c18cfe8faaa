using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

public enum ToggleShape
{
    /// <summary>A block that slides, 96×48.</summary>
    Switch,

    /// <summary>A square with a tick, 48×48.</summary>
    Tick,

    /// <summary>A button, row or tile that stays chosen, with the look of its role.</summary>
    Button,
}

/// <summary>A control that is on or off.</summary>
public sealed class Toggle : Control, IPointerClick, IHasContentSize, IHasText, ISharesTextSize
{
    private readonly ButtonContent _content = new();
    private bool _isOn;
    private AnimatedValue _slide;

    [Authored] public ToggleShape Shape { get; set => SetPaint(ref field, value); }

    /// <summary>For the button shape.</summary>
    [Authored] public ControlStyle Role { get; set => SetPaint(ref field, value); } = Style.Choice;
    [Authored(Optional = true)] public TextStyle? TextRole { get; set => SetLayout(ref field, value); }
    [Authored(Optional = true)] public Sprite? Icon { get => _content.Icon; set { _content.Icon = value; MarkLayout(); } }
    [Authored] public string Text { get => _content.Text; set { _content.Text = value; MarkLayout(); } }

    /// <summary>Whether a dot, at the content or on the box, shows that something is new.</summary>
    [Authored] public bool HasNews { get => _content.HasNews; set { _content.HasNews = value; MarkPaint(); } }

    /// <summary>A group of which the others are switched off when this one is switched on.</summary>
    [Authored(Optional = true)] public ToggleGroup? Group { get; set; }

    /// <summary>Active while the toggle is on.</summary>
    [Authored(Optional = true)] public SceneObject? ShownOn { get; set; }
    /// <summary>Active while the toggle is off.</summary>
    [Authored(Optional = true)] public SceneObject? ShownOff { get; set; }

    /// <summary>Setting it raises the event, as a click does.</summary>
    [Authored] public bool IsOn { get => _isOn; set => Set(value, isSilent: false); }

    /// <summary>Raised by every change, both on and off. The toggle and its group have their new state by then.</summary>
    public event Action<bool>? Changed;

    public float ContentWidth => Shape switch
    {
        ToggleShape.Switch => 96,
        ToggleShape.Tick => 48,
        _ => _content.Measure(TextFor(Rect.Size.Y)) + (Role.Normal.Box is null ? 0 : 2 * ButtonContent.Padding),
    };

    private TextStyle TextFor(float height) => TextRole ?? Role.Text ?? Style.ActionFor(height);

    private float LeastPadding => Role.Normal.Box is null ? 0 : ButtonContent.LeastPadding;

    TextStyle? ISharesTextSize.FullType => Shape == ToggleShape.Button && Text.Length > 0 ? TextFor(Rect.Size.Y) : null;
    float ISharesTextSize.OwnScale => _content.ScaleFor(TextFor(Rect.Size.Y), Rect.Size.X - 2 * LeastPadding);

    public float ContentHeight(float width) => Shape == ToggleShape.Button ? 56 : 48;

    /// <summary>Replaces all handlers of <see cref="Changed"/>; null removes them.</summary>
    public void SetAction(Action<bool>? action) => Changed = action;

    /// <summary>
    /// Sets the state without an event. Switching it on switches off the others of its group, also without events; switching it
    /// off ignores the rule of the group.
    /// </summary>
    public void SetSilently(bool isOn) => Set(isOn, isSilent: true);

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (Accepts(e) && (!IsOn || Group is null or { Rule: ToggleRule.AnyOrNone })) IsOn = !IsOn;
    }

    protected internal override float PressedScale => Shape == ToggleShape.Button ? Role.PressedScale : .97f;

    protected internal override void OnWake() => ShowState();

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Group?.Add(this);
    }

    protected internal override void OnDisable()
    {
        Group?.Remove(this);
        base.OnDisable();
    }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        switch (Shape)
        {
            case ToggleShape.Switch:
                DrawSwitch(painter, box);
                break;
            case ToggleShape.Tick:
                DrawLook(painter, box, Style.TickBox, IsOn);
                if (IsOn) Ui.Icon.Check.Draw(painter, Centered(box, 33), null);
                break;
            default:
                DrawLook(painter, box, Role, IsOn);
                _content.Draw(painter, box, TextFor(box.Height), ButtonContent.SharedScale(Rect, this), LeastPadding);
                break;
        }
    }

    protected internal override bool Contains(Vector2 point, SKRect box) =>
        Shape == ToggleShape.Switch || Shape == ToggleShape.Button && Role.Normal.Box is { IsSlanted: true }
            ? SlantedContains(point, box)
            : base.Contains(point, box);

    private void DrawSwitch(Painter painter, SKRect box)
    {
        const float inset = 6, blockWidth = 38;
        DrawLook(painter, box, Style.Switch, IsOn);
        var slide = _slide.To(IsOn ? 1 : 0, .16f, Ease.Out, out var isMoving);
        if (isMoving) MarkPaint();
        var left = box.Left + inset + (box.Width - 2 * inset - blockWidth) * slide;
        painter.Fill(new SKRect(left, box.Top + inset, left + blockWidth, box.Bottom - inset), painter.Ink, 5, isSlanted: true);
    }

    private static SKRect Centered(SKRect box, float size) =>
        new(box.MidX - size / 2, box.MidY - size / 2, box.MidX + size / 2, box.MidY + size / 2);

    private void Set(bool isOn, bool isSilent)
    {
        if (_isOn == isOn || !isOn && !isSilent && Group?.Needs(this) == true) return;
        _isOn = isOn;
        ShowState();
        MarkPaint();
        if (isOn) Group?.SwitchOffOthers(this, isSilent);
        if (!isSilent) Changed?.Invoke(isOn);
    }

    private void ShowState()
    {
        ShownOn?.SetActive(_isOn);
        ShownOff?.SetActive(!_isOn);
    }
}
