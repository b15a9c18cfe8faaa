using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>How the player turns a camera round a car, in pixels since the last frame.</summary>
public interface IOrbitInput
{
    float Dx { get; }
    float Dy { get; }

    /// <summary>How far two fingers moved apart, or the wheel.</summary>
    float Dz { get; }

    /// <summary>The last reading of the tilt sensor; zero without one.</summary>
    Vector3 Gyro { get; }

    /// <summary>Two fingers rest on the screen.</summary>
    bool IsZoomGesture();
    void Update();
}

/// <summary>What garage cameras listen to, unless one is given something else.</summary>
public sealed class OrbitInputs
{
    /// <summary>Each camera updates an input of its own.</summary>
    public Func<IOrbitInput> Make { get; set; } = static () => new PointerOrbitInput();
}

/// <summary>Mouse and wheel.</summary>
public sealed class PointerOrbitInput : IOrbitInput
{
    private const float PixelsPerNotch = 60;

    public float Dx { get; private set; }
    public float Dy { get; private set; }
    public float Dz { get; private set; }
    public Vector3 Gyro => Vector3.Zero;

    public bool IsZoomGesture() => false;

    public void Update()
    {
        var drag = Input.IsPointerHeld() && !Input.PointerWentDown() ? Input.PointerDelta : Vector2.Zero;
        (Dx, Dy, Dz) = (drag.X, drag.Y, Input.Wheel.Y * PixelsPerNotch);
    }
}
