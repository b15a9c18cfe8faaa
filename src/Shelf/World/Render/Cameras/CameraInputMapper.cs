using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.Render;

/// <summary>
/// Rotates orbit cameras by dragging with the mouse or a finger. Ignores drags that begin on a button or panel.
/// </summary>
public sealed class CameraInputMapper : Component
{
    private Func<string, float>? _original;
    private int _frame;
    private Vector2? _lastPosition;
    private Vector2 _deltaPosition;

    /// <summary>Pixels per unit of the input axes.</summary>
    [Authored] public Vector2 Sensitivity { get; set; } = new(10, 10);
    [Authored] public string TouchXInputMapTo { get; set; } = "Mouse X";
    [Authored] public string TouchYInputMapTo { get; set; } = "Mouse Y";
    [Authored] public bool UseGraphicsRaycastersBlock { get; set; } = true;

    /// <summary>Returns an input axis for orbit cameras. The drag is read once per frame for all axes.</summary>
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
        !UseGraphicsRaycastersBlock || UserInterface.Current.Find(position) is null;

    protected override void OnEnable()
    {
        _frame = 0;
        _original = OrbitFollow.GetInputAxis;
        OrbitFollow.GetInputAxis = GetInputAxis;
    }

    protected override void OnDisable()
    {
        OrbitFollow.GetInputAxis = _original!;
        _lastPosition = null; // a drag that is still held on return must not rotate the cameras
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
