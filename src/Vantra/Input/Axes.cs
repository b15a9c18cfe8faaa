namespace Vantra;

/// <summary>The values of the named axes in a frame, from the pointer, the wheel and the sticks.</summary>
internal sealed class Axes
{
    /// <summary>A smoothed value crosses from 0 to 1 in a third of a second of game time.</summary>
    private const float ChangePerSecond = 3;

    private const float PerPixel = .1f, PerNotch = .1f;

    private static readonly (string Name, Func<InputState, float> Read)[] Known =
    [
        ("Mouse X", input => input.PointerDelta.X * PerPixel),
        ("Mouse Y", input => input.PointerDelta.Y * PerPixel),
        ("Mouse ScrollWheel", input => input.Wheel.Y * PerNotch),
        ("Zoom", input => input.Pads[PadAxis.RightTrigger] - input.Pads[PadAxis.LeftTrigger]),
        ("JoystickSteer", input => input.Pads[PadAxis.LeftX]),
        ("DragHorizontal", input => input.Pads[PadAxis.LeftX]),
        ("DragVertical", input => input.Pads[PadAxis.LeftY]),
        ("DragHorizontal2", input => input.Pads[PadAxis.RightX]),
        ("DragVertical2", input => input.Pads[PadAxis.RightY]),
        ("RotationAzimuth", input => input.Pads[PadAxis.RightX]),
        ("RotationPolar", input => input.Pads[PadAxis.RightY]),
        ("JoystickLeftTrigger", input => input.Pads[PadAxis.LeftTrigger]),
        ("JoystickRightTrigger", input => input.Pads[PadAxis.RightTrigger]),
        ("UINavigationHorizontal", input => ReadCrossOrStick(input, PadAxis.LeftX, PadButton.Left, PadButton.Right)),
        ("UINavigationVertical", input => ReadCrossOrStick(input, PadAxis.LeftY, PadButton.Down, PadButton.Up)),
        ("UINavigation2Horizontal", input => input.Pads[PadAxis.RightX]),
        ("UINavigation2Vertical", input => input.Pads[PadAxis.RightY]),
    ];

    /// <summary>The axes by name. Code for one kind of gamepad uses the same names with a suffix, in two spellings.</summary>
    private static readonly Dictionary<string, int> Indices = Known
        .SelectMany((axis, index) => new[] { "", "Xbox", "XBox" }.Select(ending => (Name: axis.Name + ending, Index: index)))
        .ToDictionary(pair => pair.Name, pair => pair.Index);

    private readonly float[] _raw = new float[Known.Length], _smooth = new float[Known.Length];

    public float Raw(string name) => Indices.TryGetValue(name, out var index) ? _raw[index] : 0;

    /// <summary>Returns the smoothed value, which does not change while game time is paused.</summary>
    public float Smooth(string name) => Indices.TryGetValue(name, out var index) ? _smooth[index] : 0;

    public void BeginFrame(InputState input, float gameSeconds)
    {
        for (var i = 0; i < Known.Length; i++)
        {
            _raw[i] = Known[i].Read(input);
            // Mouse axes are movements, not positions: they apply to their own frame and are not smoothed.
            _smooth[i] = Known[i].Name.StartsWith("Mouse")
                ? _raw[i]
                : Maths.MoveTowards(_smooth[i], _raw[i], ChangePerSecond * gameSeconds);
        }
    }

    private static float ReadCrossOrStick(InputState input, PadAxis stick, PadButton less, PadButton more)
    {
        var buttons = input.Pads.Buttons;
        var pressed = (buttons.IsHeld((int)more) ? 1 : 0) - (buttons.IsHeld((int)less) ? 1 : 0);
        return pressed != 0 ? pressed : input.Pads[stick];
    }
}
