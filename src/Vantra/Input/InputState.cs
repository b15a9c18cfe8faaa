using System.Numerics;

namespace Vantra;

/// <summary>Collects the events between two frames and tracks what is held down.</summary>
internal sealed class InputState
{
    /// <summary>How far a stick or trigger must move to count as used; many rest slightly off their centre.</summary>
    private const float FirmPush = .5f;

    private const double QuickSeconds = 1;

    /// <summary>How many pixels the pointer may move between the two presses of a double press.</summary>
    private const float SamePlace = 32;

    private readonly FrameClock _clock;
    private readonly List<Touch> _touches = [];
    private List<InputEvent> _next = [], _now = [];
    private bool _hasPointer, _hasPressed;
    private int _padInUse;
    private (InputKind, Key, PadButton, int) _pressed;
    private Vector2 _pressedPlace;
    private double _pressedAt;

    public InputState(FrameClock clock) => _clock = clock;

    public ReadOnlySpan<InputEvent> Events => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_now);
    public IReadOnlyList<Touch> Touches => _touches;
    public Vector2 PointerPosition { get; private set; }
    public Vector2 PointerDelta { get; private set; }
    public Vector2 Wheel { get; private set; }
    public ButtonStates Keys { get; } = new(Enum.GetValues<Key>().Length);
    public ButtonStates Buttons { get; } = new(3);
    public Pads Pads { get; } = new();
    public Axes Axes { get; } = new();

    /// <summary>Whether the last press came from a gamepad. Before the first press, a connected gamepad counts as used.</summary>
    public bool UsesPad { get; private set; }

    /// <summary>The make of the gamepad that was used last.</summary>
    public PadMake PadMake => Pads.GetMake(_padInUse);

    /// <summary>Whether the last press quickly repeated the one before it, in the same place.</summary>
    public bool IsSecondPress { get; private set; }

    /// <summary>Whether the gamepad in use was disconnected in this frame.</summary>
    public bool LostPad { get; private set; }

    public void Feed(InputEvent value) => _next.Add(value);

    public void BeginFrame()
    {
        (_now, _next) = (_next, _now);
        _next.Clear();
        Keys.BeginFrame();
        Buttons.BeginFrame();
        Pads.Buttons.BeginFrame();
        Wheel = PointerDelta = default;
        LostPad = false;
        UpdateTouches();
        foreach (ref readonly var e in Events)
        {
            Apply(e);
            TrackDevice(e);
            TrackPress(e);
        }
        Axes.BeginFrame(this, _clock.Delta);
    }

    private void Apply(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.PointerMove:
                MovePointer(e.Position);
                break;
            case InputKind.PointerDown or InputKind.PointerUp:
                MovePointer(e.Position);
                Buttons.Set(e.Button, e.Kind == InputKind.PointerDown);
                break;
            case InputKind.Wheel:
                Wheel += e.Position;
                break;
            case InputKind.KeyDown or InputKind.KeyUp:
                Keys.Set((int)e.Key, e.Kind == InputKind.KeyDown);
                break;
            case InputKind.Touch:
                var index = FindTouch(e.Touch.Id);
                if (index < 0) _touches.Add(e.Touch);
                // Screens report several moves per frame; code that checks once a frame must still see that the touch began.
                else if (e.Touch.Phase == TouchPhase.Moved && _touches[index].Phase == TouchPhase.Began) _touches[index] = e.Touch with { Phase = TouchPhase.Began };
                else _touches[index] = e.Touch;
                break;
            case InputKind.FocusLost:
                // No event reports what is released while another window has the focus.
                Keys.ReleaseAll();
                Buttons.ReleaseAll();
                Pads.ReleaseAll();
                break;
            default:
                Pads.Take(e);
                break;
        }
    }

    private void TrackDevice(in InputEvent e)
    {
        if (e.Kind is InputKind.PadDown || e.Kind == InputKind.PadAxis && MathF.Abs(e.Value) > FirmPush) (UsesPad, _hasPressed, _padInUse) = (true, true, e.Pad);
        else if (e.Kind is InputKind.KeyDown or InputKind.PointerDown) (UsesPad, _hasPressed) = (false, true);
        else if (e.Kind == InputKind.PadConnected && !_hasPressed) (UsesPad, _padInUse) = (true, e.Pad);
        else if (e.Kind == InputKind.PadDisconnected) HandleDisconnect(e.Pad);
    }

    private void TrackPress(in InputEvent e)
    {
        if (e.Kind == InputKind.PadAxis && MathF.Abs(e.Value) > FirmPush) _pressed = default; // the stick selects another control, as keys do
        if (e.IsRepeat || e.Kind is not (InputKind.KeyDown or InputKind.PadDown or InputKind.PointerDown)) return;
        var pressed = (e.Kind, e.Key, e.PadButton, e.Button);
        IsSecondPress = pressed == _pressed && _clock.UnscaledNow - _pressedAt < QuickSeconds && Vector2.Distance(e.Position, _pressedPlace) < SamePlace;
        (_pressed, _pressedPlace, _pressedAt) = (pressed, e.Position, _clock.UnscaledNow);
    }

    private void HandleDisconnect(int pad)
    {
        if (pad < _padInUse) _padInUse--;
        else if (pad == _padInUse)
        {
            LostPad |= UsesPad;
            _padInUse = 0;
            Pads.ReleaseAll(); // no event reports the release of its buttons
        }
        UsesPad &= Pads.Names.Count > 0;
    }

    private int FindTouch(int id)
    {
        for (var i = 0; i < _touches.Count; i++)
            if (_touches[i].Id == id) return i;
        return -1;
    }

    private void MovePointer(Vector2 position)
    {
        if (_hasPointer) PointerDelta += position - PointerPosition; // the first position is not a movement
        PointerPosition = position;
        _hasPointer = true;
    }

    /// <summary>Removes fingers that were lifted. The others are stationary until an event says otherwise.</summary>
    private void UpdateTouches()
    {
        for (var i = _touches.Count - 1; i >= 0; i--)
        {
            if (_touches[i].Phase is TouchPhase.Ended or TouchPhase.Cancelled) _touches.RemoveAt(i);
            else _touches[i] = _touches[i] with { Phase = TouchPhase.Stationary };
        }
    }
}

/// <summary>Keys or buttons: which are held, and which changed in this frame.</summary>
internal sealed class ButtonStates(int count)
{
    private readonly bool[] _held = new bool[count], _down = new bool[count], _up = new bool[count];
    private bool _isMuted;

    public bool AnyWentDown { get => field && !_isMuted; private set; }

    public bool IsHeld(int index) => !_isMuted && (uint)index < count && _held[index];
    public bool WentDown(int index) => !_isMuted && (uint)index < count && _down[index];
    public bool WentUp(int index) => !_isMuted && (uint)index < count && _up[index];

    public void BeginFrame()
    {
        Array.Clear(_down);
        Array.Clear(_up);
        AnyWentDown = _isMuted = false;
    }

    /// <summary>Reports nothing as held or changed until the next frame.</summary>
    public void Mute() => _isMuted = true;

    public void ReleaseAll()
    {
        for (var i = 0; i < count; i++) Set(i, false);
    }

    public void Set(int index, bool held)
    {
        if ((uint)index >= count || _held[index] == held) return; // a repeating key
        _held[index] = held;
        (held ? _down : _up)[index] = true;
        AnyWentDown |= held;
    }
}
