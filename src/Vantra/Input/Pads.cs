namespace Vantra;

/// <summary>Combines all connected gamepads into one.</summary>
internal sealed class Pads
{
    private const float DeadZone = .15f;

    private readonly List<string> _names = [];
    private readonly List<PadMake> _makes = [];
    private readonly float[] _axes = new float[Enum.GetValues<PadAxis>().Length];

    /// <summary>In the order of connection. Every name contains "Xbox" or "Gamepad", whatever the maker calls the device.</summary>
    public IReadOnlyList<string> Names => _names;

    public ButtonStates Buttons { get; } = new(Enum.GetValues<PadButton>().Length);

    /// <summary>0 inside the dead zone, rising from its edge.</summary>
    public float this[PadAxis axis]
    {
        get
        {
            var value = _axes[(int)axis];
            return MathF.Sign(value) * Math.Max(MathF.Abs(value) - DeadZone, 0) / (1 - DeadZone);
        }
    }

    /// <summary>Returns the make of a gamepad; the most common one when there is none.</summary>
    public PadMake GetMake(int pad) => _makes.ElementAtOrDefault(pad);

    public void ReleaseAll()
    {
        Buttons.ReleaseAll();
        Array.Clear(_axes);
    }

    public void Take(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.PadConnected:
                var name = e.Text ?? "";
                var isKnown = name.Contains("xbox", StringComparison.OrdinalIgnoreCase) || name.Contains("Gamepad");
                var place = Math.Min(e.Pad, _names.Count);
                _names.Insert(place, isKnown ? name : $"{name} Gamepad".Trim());
                _makes.Insert(place, e.PadMake);
                break;
            case InputKind.PadDisconnected:
                if (e.Pad < _names.Count)
                {
                    _names.RemoveAt(e.Pad);
                    _makes.RemoveAt(e.Pad);
                }
                break;
            case InputKind.PadDown or InputKind.PadUp:
                Buttons.Set((int)e.PadButton, e.Kind == InputKind.PadDown);
                break;
            case InputKind.PadAxis:
                _axes[(int)e.PadAxis] = e.Value;
                break;
        }
    }
}
