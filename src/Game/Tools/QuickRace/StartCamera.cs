using System.Numerics;
using QVX.Race;
using QVX.Render;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>Looks at the cars on the line from the front, beside a panel, and sways a little.</summary>
[RunOrder(FrameStage.LateUpdate, DragRace.Order + 1)]
internal sealed class StartCamera : Component
{
    private const float SwayDegrees = 1.5f, SwaySeconds = 14;

    private static readonly Vector3 Aim = new(-2, .7f, .35f);

    [Authored] public required Camera Camera { get; init; }

    protected override void OnStart()
    {
        if (Scenes.Find<LightTree>() is { } tree) tree.SinkDepth = LightTree.MaxSinkDepth; // it would stand in front of the camera
    }

    protected override void LateUpdate()
    {
        var sway = SwayDegrees * MathF.Sin((float)(GameTime.UnscaledNow * Math.Tau / SwaySeconds));
        var offset = Vector3.Transform(new(11.2f, .85f, 5.3f), Rotation.About(Vector3.UnitY, sway));
        Camera.Transform.SetPose(Aim + offset, Rotation.Look(-offset));
        GarageCameraMover.SetCameraFieldOfView(Camera, 32, new(1325 / 1920f, .46f));
    }
}
