using System.Numerics;
using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>
/// What the player drags and zooms with: fingers, the mouse in their place, and the gamepad. Its owner updates it once a frame
/// and reads it then.
/// </summary>
public sealed class InputWrapper : IOrbitInput
{
    private const float PixelsASecond = 600, PixelsPerNotch = 60;

    private readonly List<(int Id, Vector2 Position)> _fingers = [];
    private bool _isKeptFromInterface;
    private float _distance;
    private Vector2? _pulledFrom;

    public float Dx { get; private set; }
    public float Dy { get; private set; }

    /// <summary>How far two fingers moved apart, the wheel, or the mouse with its right button held: up and to the right is nearer.</summary>
    public float Dz { get; set; }

    /// <summary>A desktop has no such sensor.</summary>
    public Vector3 Gyro { get; set; }

    public bool IsTouched => _fingers.Count > 0;
    public Vector2 TouchPosition => IsTouched ? _fingers[0].Position : Vector2.Zero;

    /// <summary>The player does something on purpose.</summary>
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

    /// <summary>From now on a press on a button or panel begins no drag, and the wheel over one is left to it.</summary>
    public void SearchRaycasters() => _isKeptFromInterface = true;

    public void Update()
    {
        (Dx, Dy, Dz) = (0, 0, Input.Wheel.Y != 0 && IsFree(Input.PointerPosition) ? Input.Wheel.Y * PixelsPerNotch : 0);
        if (Input.Touches.Count > 0)
        {
            foreach (var touch in Input.Touches) Follow(touch.Id, touch.Position, touch.Phase == TouchPhase.Began, touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled);
        }
        else
        {
            Follow(id: -1, Input.PointerPosition, Input.PointerWentDown(), !Input.IsPointerHeld());
            _fingers.RemoveAll(static finger => finger.Id >= 0); // their end was lost
        }
        Zoom();
        Pull();
        var way = PixelsASecond * GameTime.UnscaledDelta;
        var stick = way * GamepadInput.GetRotationAxis();
        (Dx, Dy, Dz) = (Dx + stick.X, Dy + stick.Y, Dz + way * Input.SmoothAxis("Zoom"));
    }

    private void Follow(int id, Vector2 position, bool began, bool ended)
    {
        var index = _fingers.FindIndex(finger => finger.Id == id);
        if (began && index < 0 && _fingers.Count < 2 && IsFree(position)) _fingers.Add((id, position));
        if (index < 0) return;
        var way = position - _fingers[index].Position;
        if (_fingers.Count == 1) (Dx, Dy) = (way.X, way.Y); // two fingers zoom
        // An end always counts, wherever it comes: or the finger would stay down.
        if (ended) _fingers.RemoveAt(index);
        else _fingers[index] = (id, position);
    }

    private void Zoom()
    {
        var distance = IsZoomGesture() ? Vector2.Distance(_fingers[0].Position, _fingers[1].Position) : 0;
        if (distance > 0 && _distance > 0) Dz += distance - _distance;
        _distance = distance;
    }

    private void Pull()
    {
        var position = Input.PointerPosition;
        if (Input.PointerWentDown(button: 1) && IsFree(position)) _pulledFrom = position;
        if (_pulledFrom is not { } last) return;
        if (!IsTouched) Dz += position.X - last.X + position.Y - last.Y;
        _pulledFrom = Input.IsPointerHeld(button: 1) ? position : null;
    }

    private bool IsFree(Vector2 position) => !_isKeptFromInterface || Interface.Current.Find(position) is null;
}
