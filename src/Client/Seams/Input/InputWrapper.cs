using System.Numerics;
using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>
/// Input for dragging and zooming: touches, the mouse as a substitute, and the gamepad. The owner calls <see cref="Update"/> once a
/// frame before reading the values.
/// </summary>
public sealed class InputWrapper : IOrbitInput
{
    private const float PixelsASecond = 600, PixelsPerNotch = 60;

    private readonly List<(int Id, Vector2 Position)> _fingers = [];
    private bool _isKeptFromInterface;
    private float _distance;
    private Vector2? _rightDragPosition;

    public float Dx { get; private set; }
    public float Dy { get; private set; }

    /// <summary>Zoom, in pixels: from a pinch, the wheel, or a drag with the right mouse button, where up and right zoom in.</summary>
    public float Dz { get; set; }

    /// <summary>Always zero on a desktop, which has no gyroscope.</summary>
    public Vector3 Gyro { get; set; }

    public bool IsTouched => _fingers.Count > 0;
    public Vector2 TouchPosition => IsTouched ? _fingers[0].Position : Vector2.Zero;

    /// <summary>Whether a key, button or touch was pressed in this frame.</summary>
    public static bool AnyInput => Input.AnyWentDown;

    public static bool UISelect() => Input.WentUp(Key.Return) || GamepadInput.GetUp(GamepadInput.Button.A);

    [BeforeFirstWake]
    private static void Offer() => DependencyInjector.Resolve<OrbitInputs>().Make = static () =>
    {
        var input = new InputWrapper();
        input.SearchRaycasters();
        return input;
    };

    public bool IsZoomGesture() => _fingers.Count == 2;

    /// <summary>From now on ignores presses that begin on a button or panel, and the wheel while the pointer is over one.</summary>
    public void SearchRaycasters() => _isKeptFromInterface = true;

    public void Update()
    {
        (Dx, Dy, Dz) = (0, 0, Input.Wheel.Y != 0 && IsFree(Input.PointerPosition) ? Input.Wheel.Y * PixelsPerNotch : 0);
        if (Input.Touches.Count > 0)
        {
            foreach (var touch in Input.Touches) TrackTouch(touch.Id, touch.Position, touch.Phase == TouchPhase.Began, touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled);
        }
        else
        {
            TrackTouch(id: -1, Input.PointerPosition, Input.PointerWentDown(), !Input.IsPointerHeld());
            _fingers.RemoveAll(static finger => finger.Id >= 0); // the release of a touch was lost
        }
        ZoomByPinch();
        ZoomByRightDrag();
        var pixels = PixelsASecond * GameTime.UnscaledDelta;
        var stick = pixels * GamepadInput.GetRotationAxis();
        (Dx, Dy, Dz) = (Dx + stick.X, Dy + stick.Y, Dz + pixels * Input.SmoothAxis("Zoom"));
    }

    private void TrackTouch(int id, Vector2 position, bool began, bool ended)
    {
        var index = _fingers.FindIndex(finger => finger.Id == id);
        if (began && index < 0 && _fingers.Count < 2 && IsFree(position))
        {
            _fingers.Add((id, position));
            _distance = 0; // the new finger may replace one that was lifted in the same frame
        }
        if (index < 0) return;
        var delta = position - _fingers[index].Position;
        if (_fingers.Count == 1) (Dx, Dy) = (delta.X, delta.Y); // two fingers zoom
        // A release always counts, wherever it happens; otherwise the finger would stay down.
        if (ended) _fingers.RemoveAt(index);
        else _fingers[index] = (id, position);
    }

    private void ZoomByPinch()
    {
        var distance = IsZoomGesture() ? Vector2.Distance(_fingers[0].Position, _fingers[1].Position) : 0;
        if (distance > 0 && _distance > 0) Dz += distance - _distance;
        _distance = distance;
    }

    private void ZoomByRightDrag()
    {
        var position = Input.PointerPosition;
        if (Input.PointerWentDown(button: 1) && IsFree(position)) _rightDragPosition = position;
        if (_rightDragPosition is not { } last) return;
        if (!IsTouched) Dz += position.X - last.X + position.Y - last.Y;
        _rightDragPosition = Input.IsPointerHeld(button: 1) ? position : null;
    }

    private bool IsFree(Vector2 position) => !_isKeptFromInterface || UserInterface.Current.Find(position) is null;
}
