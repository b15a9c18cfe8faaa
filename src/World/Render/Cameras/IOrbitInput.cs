using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>The player's input for orbiting a camera around a car, in pixels since the last frame.</summary>
public interface IOrbitInput
{
    float Dx { get; }
    float Dy { get; }

    /// <summary>Change of the distance between two fingers, or movement of the wheel.</summary>
    float Dz { get; }

    /// <summary>The last reading of the tilt sensor; zero without one.</summary>
    Vector3 Gyro { get; }

    /// <summary>Whether two fingers are on the screen.</summary>
    bool IsZoomGesture();
    void Update();
}

/// <summary>The default input of garage cameras.</summary>
public sealed class OrbitInputs
{
    /// <summary>Called once for each camera, because each updates its own input.</summary>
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
