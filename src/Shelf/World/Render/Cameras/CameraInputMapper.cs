using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.Render;

/// <summary>
/// Turns orbit cameras by dragging, with the mouse or a finger. A drag that begins on a button or panel turns nothing.
/// </summary>
public sealed class CameraInputMapper : Component
{
    private Func<string, float>? _original;
    private int _frame;
    private Vector2? _lastPosition;
    private Vector2 _deltaPosition;

    /// <summary>Pixels for one unit of an axis.</summary>
    [Authored] public Vector2 Sensitivity { get; set; } = new(10, 10);
    [Authored] public string TouchXInputMapTo { get; set; } = "Mouse X";
    [Authored] public string TouchYInputMapTo { get; set; } = "Mouse Y";
    [Authored] public bool UseGraphicsRaycastersBlock { get; set; } = true;

    /// <summary>What the orbit cameras ask. All axes of a frame come from one look at the drag.</summary>
    public float GetInputAxis(string axisName)
    {
        if (_frame != GameLoop.Current.FrameNumber)
        {
            _frame = GameLoop.Current.FrameNumber;
            _deltaPosition = Input.Touches.Count > 0 ? GetTouchDeltaPosition() : GetMouseDeltaPosition();
        }
        return GetValue(axisName, _deltaPosition);
    }

    public float GetValue(string axisName, Vector2 deltaPosition) =>
        axisName == TouchYInputMapTo ? deltaPosition.Y / Sensitivity.Y
        : axisName == TouchXInputMapTo ? deltaPosition.X / Sensitivity.X
        : 0;

    public bool IsAllowed(Vector2 position) =>
        !UseGraphicsRaycastersBlock || Interface.Current.Find(position) is null;

    protected override void OnEnable()
    {
        _frame = 0;
        _original = OrbitFollow.GetInputAxis;
        OrbitFollow.GetInputAxis = GetInputAxis;
    }

    protected override void OnDisable()
    {
        OrbitFollow.GetInputAxis = _original!;
        _lastPosition = null; // a drag that goes on meanwhile turns nothing when it is back
    }

    private Vector2 GetTouchDeltaPosition()
    {
        var touch = Input.Touches[0];
        return Drag(touch.Position, began: touch.Phase == TouchPhase.Began, held: touch.Phase is TouchPhase.Moved or TouchPhase.Stationary);
    }

    private Vector2 GetMouseDeltaPosition() =>
        Drag(Input.PointerPosition, began: Input.PointerWentDown(), held: Input.IsPointerHeld() && !Input.PointerWentUp());

    private Vector2 Drag(Vector2 position, bool began, bool held)
    {
        if (began)
        {
            _lastPosition = IsAllowed(position) ? position : null;
            return Vector2.Zero;
        }
        if (!held) _lastPosition = null;
        if (_lastPosition is not { } last) return Vector2.Zero;
        _lastPosition = position;
        return position - last;
    }
}
