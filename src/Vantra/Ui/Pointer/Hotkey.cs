using System.Numerics;

namespace Vantra.Ui;

/// <summary>Presses its object's controls by a key, exactly as the pointer would, and holds them while the key is held.</summary>
public sealed class Hotkey : UiComponent
{
    private readonly KeyPress _press = new();

    [Authored] public Key Key { get; set; }

    /// <summary>A button of any gamepad.</summary>
    [Authored(Optional = true)] public PadButton? PadButton { get; set; }

    /// <summary>Whether a key that is down already when the control appears presses it, as for a pedal.</summary>
    [Authored] public bool TakesHeldKey { get; set; }

    protected internal override void OnEnable() => UserInterface.Current.Hotkeys.Add(this);

    protected internal override void Update()
    {
        if (TakesHeldKey && _press.Target is null && (Input.IsHeld(Key) || PadButton is { } button && Input.IsHeld(button)) && TakesPresses()) _press.Begin(Object);
    }

    protected internal override void OnDisable()
    {
        UserInterface.Current.Hotkeys.Remove(this);
        _press.End(isClick: false);
    }

    /// <returns>Whether the key has pressed something here. Otherwise the screen above may use it.</returns>
    internal bool Take(in InputEvent e)
    {
        if (e.Kind is InputKind.FocusLost or InputKind.PadDisconnected) _press.End(isClick: false); // no event reports the release
        var isMine = e.Kind is InputKind.KeyDown or InputKind.KeyUp && e.Key == Key && Key != Key.None ||
                     e.Kind is InputKind.PadDown or InputKind.PadUp && e.PadButton == PadButton;
        if (!isMine) return false;
        var isHeld = _press.Target is not null;
        if (e.Kind is InputKind.KeyUp or InputKind.PadUp) _press.End(isClick: true);
        else if (!isHeld && !e.IsRepeat && TakesPresses()) _press.Begin(Object);
        return isHeld || _press.Target is not null;
    }

    /// <summary>Whether the pointer could press the control: not while it is hidden, disabled or under another screen.</summary>
    private bool TakesPresses()
    {
        var screen = Object.GetAbove<ScreenLayer>();
        return Get<Graphic>() is not { CatchesPointer: false } && Object.GetAbove<Canvas>() is { TakesPointer: true } canvas &&
               screen is not { TakesPointer: false } && !IsCovered(canvas, screen);
    }

    /// <summary>
    /// Whether another screen covers the control. Its own screen does not count, since a button that only has
    /// a key takes up no space there.
    /// </summary>
    private bool IsCovered(Canvas canvas, ScreenLayer? screen)
    {
        var middle = Rect.ToWorldPoint(new(Rect.Area.Center, 0));
        var above = UserInterface.Current.Find(new Vector2(middle.X, middle.Y) * canvas.Scale)?.GetAbove<ScreenLayer>();
        return above is not null && above != screen;
    }
}
