using System.Numerics;

namespace Vantra;

/// <summary>Gathers the events between two frames and keeps what is held.</summary>
internal sealed class InputState
{
    /// <summary>Of a stick or trigger: others rest a little beside their middle.</summary>
    private const float FirmPush = .5f;

    private readonly FrameClock _clock;
    private readonly List<Touch> _touches = [];
    private List<InputEvent> _next = [], _now = [];
    private bool _hasPointer, _hasPressed;
    private int _padInUse;

    public InputState(FrameClock clock) => _clock = clock;

    public ReadOnlySpan<InputEvent> Events => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_now);
    public IReadOnlyList<Touch> Touches => _touches;
    public Vector2 PointerPosition { get; private set; }
    public Vector2 PointerDelta { get; private set; }
    public Vector2 Wheel { get; private set; }
    public Switches Keys { get; } = new(Enum.GetValues<Key>().Length);
    public Switches Buttons { get; } = new(3);
    public Pads Pads { get; } = new();
    public Axes Axes { get; } = new();

    /// <summary>The last press came from a gamepad. Who has pressed nothing yet is thought to hold the one that is there.</summary>
    public bool UsesPad { get; private set; }

    /// <summary>Of the gamepad that was pressed last.</summary>
    public PadMake PadMake => Pads.GetMake(_padInUse);

    /// <summary>In this frame the gamepad in use has gone.</summary>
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
        RestTouches();
        foreach (ref readonly var e in Events)
        {
            Take(e);
            NoteDevice(e);
        }
        Axes.BeginFrame(this, _clock.Delta);
    }

    private void Take(in InputEvent e)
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
                // Screens report several moves a frame; who looks once a frame must still see that the finger came.
                else if (e.Touch.Phase == TouchPhase.Moved && _touches[index].Phase == TouchPhase.Began) _touches[index] = e.Touch with { Phase = TouchPhase.Began };
                else _touches[index] = e.Touch;
                break;
            case InputKind.FocusLost:
                // What is let go elsewhere nobody will report.
                Keys.ReleaseAll();
                Buttons.ReleaseAll();
                Pads.ReleaseAll();
                break;
            default:
                Pads.Take(e);
                break;
        }
    }

    private void NoteDevice(in InputEvent e)
    {
        if (e.Kind is InputKind.PadDown || e.Kind == InputKind.PadAxis && MathF.Abs(e.Value) > FirmPush) (UsesPad, _hasPressed, _padInUse) = (true, true, e.Pad);
        else if (e.Kind is InputKind.KeyDown or InputKind.PointerDown) (UsesPad, _hasPressed) = (false, true);
        else if (e.Kind == InputKind.PadConnected && !_hasPressed) (UsesPad, _padInUse) = (true, e.Pad);
        else if (e.Kind == InputKind.PadDisconnected) Forget(e.Pad);
    }

    private void Forget(int pad)
    {
        if (pad < _padInUse) _padInUse--;
        else if (pad == _padInUse)
        {
            LostPad |= UsesPad;
            _padInUse = 0;
            Pads.ReleaseAll(); // nobody will report the release of what was held on it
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
        if (_hasPointer) PointerDelta += position - PointerPosition; // its first place is no movement
        PointerPosition = position;
        _hasPointer = true;
    }

    /// <summary>Fingers that left are gone, the others rest until an event says otherwise.</summary>
    private void RestTouches()
    {
        for (var i = _touches.Count - 1; i >= 0; i--)
        {
            if (_touches[i].Phase is TouchPhase.Ended or TouchPhase.Cancelled) _touches.RemoveAt(i);
            else _touches[i] = _touches[i] with { Phase = TouchPhase.Stationary };
        }
    }
}

/// <summary>Keys or buttons: which are held, and which changed in this frame.</summary>
internal sealed class Switches(int count)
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

    /// <summary>Nothing is held and nothing changed, until the next frame.</summary>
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
