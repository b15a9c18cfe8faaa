using System.Numerics;

namespace Vantra;

/// <summary>Orbits the camera's target, controlled by two input axes.</summary>
public sealed class OrbitFollow : Component, ICameraExtension
{
    /// <summary>Source of the axes "Mouse X" and "Mouse Y" for all orbit cameras.</summary>
    public static Func<string, float> GetInputAxis
    {
        get => GameLoop.Current.Part<Axes>().Get;
        set => GameLoop.Current.Part<Axes>().Get = value;
    }

    /// <summary>Angle around the target, in degrees.</summary>
    [Authored] public float XAxis { get; set; }

    /// <summary>Angle above the horizon, in degrees.</summary>
    [Authored] public float YAxis { get; set; } = 10;
    [Authored] public float LowestY { get; set; } = 2;
    [Authored] public float HighestY { get; set; } = 60;
    [Authored] public float Distance { get; set; } = 6;

    /// <summary>Degrees per unit of the input axes.</summary>
    [Authored] public float Speed { get; set; } = 1;

    void ICameraExtension.AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds)
    {
        if (stage != CameraStage.Body || !camera.Follow.Exists()) return;
        XAxis = Maths.Repeat(XAxis + GetInputAxis("Mouse X") * Speed, 360);
        YAxis = Math.Clamp(YAxis - GetInputAxis("Mouse Y") * Speed, LowestY, HighestY);
        state.Rotation = Rotation.Euler(new(YAxis, XAxis, 0));
        state.Position = camera.Follow.Position - Vector3.Transform(Vector3.UnitZ, state.Rotation) * Distance;
    }

    private sealed class Axes
    {
        public Func<string, float> Get { get; set; } = Input.Axis;
    }
}
