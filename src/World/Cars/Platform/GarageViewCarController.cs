using System.Numerics;
using QVX.Render;
using Vantra;

namespace Q2X.Dealer;

/// <summary>Lets a car be seen from all sides by itself: the podium turns slowly, or the camera goes round.</summary>
public sealed class GarageViewCarController : Component, IGarageView
{
    private const float LongFrame = .5f;

    [Authored] public float InitialDistance { get; set; } = 8;
    [Authored] public float InitialPolar { get; set; } = 10;
    [Authored] public float InitialAzimuth { get; set; }
    [Authored] public float Fov { get; set; } = 30;
    [Authored] public Vector2 FovCenter { get; set; } = new(.5f, .5f);

    /// <summary>Degrees a second.</summary>
    [Authored] public float RotationSpeed { get; set; } = 1.5f;

    /// <summary>Without one the camera moves.</summary>
    [Authored(Optional = true)] public Transform? Podium { get; init; }
    [Authored] public required GarageCameraMover CameraMover { get; init; }
    [Authored] public required Transform PointOfInterest { get; init; }

    /// <param name="immediately">Else the camera glides there, and stays on its side of the car.</param>
    public void SetInitial(bool immediately)
    {
        var place = PointOfInterest.Position;
        if (immediately) CameraMover.Init(place, InitialDistance, InitialPolar, InitialAzimuth, Fov, FovCenter);
        else CameraMover.SetDesired(place, InitialDistance, InitialPolar, Fov, FovCenter);
    }

    protected override void OnEnable() => SetInitial(immediately: false);
    protected override void OnStart() => SetInitial(immediately: true);

    protected override void Update()
    {
        if (GameTime.Delta > LongFrame) return;
        var turn = GameTime.Delta * RotationSpeed;
        if (Podium.Exists()) Podium.TurnLocal(Vector3.UnitY, turn);
        else CameraMover.DesiredAzimuth += turn;
    }
}
