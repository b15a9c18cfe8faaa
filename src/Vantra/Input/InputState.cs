using System.Numerics;

namespace Vantra;

/// <summary>Gathers the events between two frames and keeps what is held.</summary>
internal sealed class InputState
{
    private List<InputEvent> _next = [], _now = [];

    public ReadOnlySpan<InputEvent> Events => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_now);
    public Vector2 PointerPosition { get; private set; }
    public Vector2 Wheel { get; private set; }
    public Switches Keys { get; } = new(Enum.GetValues<Key>().Length);
    public Switches Buttons { get; } = new(3);

    public void Feed(InputEvent value) => _next.Add(value);

    public void BeginFrame()
    {
        (_now, _next) = (_next, _now);
        _next.Clear();
        Keys.BeginFrame();
        Buttons.BeginFrame();
        Wheel = default;
        foreach (var e in _now) Take(e);
    }

    private void Take(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.PointerMove:
                PointerPosition = e.Position;
                break;
            case InputKind.PointerDown or InputKind.PointerUp:
                PointerPosition = e.Position;
                Buttons.Set(e.Button, e.Kind == InputKind.PointerDown);
                break;
            case InputKind.Wheel:
                Wheel += e.Position;
                break;
            case InputKind.KeyDown or InputKind.KeyUp:
                Keys.Set((int)e.Key, e.Kind == InputKind.KeyDown);
                break;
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

    public void Set(int index, bool held)
    {
        if ((uint)index >= count || _held[index] == held) return; // a repeating key
        _held[index] = held;
        (held ? _down : _up)[index] = true;
        AnyWentDown |= held;
    }
}
