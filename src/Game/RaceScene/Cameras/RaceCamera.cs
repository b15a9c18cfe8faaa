using System.Numerics;
using QVX.Customizer;
using QVX.Render;
using Vantra;

namespace QVX.Race;

/// <summary>Follows the player's car down the strip, over the middle of the road.</summary>
[RunOrder(FrameStage.LateUpdate, DragRace.Order + 1)]
public sealed class RaceCamera : Component
{
    // Metres.
    private const float Height = 2, BehindTail = 6.4f;

    /// <summary>Of the horizon, from below: room for the dial.</summary>
    private const float Horizon = 1 - 304 / 1080f;

    [Authored] public required Camera Camera { get; init; }

    protected override void LateUpdate()
    {
        if (DragRace.Current is not { IsSetUp: true } race) return;
        var car = race.DragRaceProvider.PlayerCar!;
        var tail = car.Root!.Position.X + car.Geometry!.Bounds.Min.Z;
        Camera.Transform.SetPose(new(tail - BehindTail, Height, 0), Rotation.Look(Vector3.UnitX));
        GarageCameraMover.SetCameraFieldOfView(Camera, 52, new(.5f, Horizon));
        Graphics.Globals.Set("_Speed", car.Vyro!.Velocity.X);
    }
}
