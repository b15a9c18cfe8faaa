using System.Numerics;
using QVX.Render;
using Vantra;

namespace Q2X.Dealer;

/// <summary>Lets a car be seen from all sides by itself: the podium turns slowly, or the camera goes round.</summary>
public sealed class GarageViewCarController : Component, IGarageView
{
    private const float LongFrame = .5f, BackPerSecond = .02f;

    private float _rest, _turned;

    [Authored] public float InitialDistance { get; set; } = 8;
    [Authored] public float InitialPolar { get; set; } = 10;
    [Authored] public float InitialAzimuth { get; set; }
    [Authored] public float Fov { get; set; } = 30;
    [Authored] public Vector2 FovCenter { get; set; } = new(.5f, .5f);

    /// <summary>Degrees a second.</summary>
    [Authored] public float RotationSpeed { get; set; } = 1.5f;

    /// <summary>Seconds without a hand on anything before the podium turns; any movement takes it back to its heading. 0: it always turns.</summary>
    [Authored] public float RestSeconds { get; set; }

    /// <summary>Without one the camera moves.</summary>
    [Authored(Optional = true)] public Transform? Podium { get; init; }

    /// <summary>None where screens choose the view.</summary>
    [Authored(Optional = true)] public GarageCameraMover? CameraMover { get; init; }
    [Authored(Optional = true)] public Transform? PointOfInterest { get; init; }

    GarageCameraMover IGarageView.CameraMover => CameraMover!;

    /// <param name="immediately">Else the camera glides there, and stays on its side of the car.</param>
    public void SetInitial(bool immediately)
    {
        if (CameraMover is null) return;
        var place = PointOfInterest?.Position ?? Vector3.Zero;
        if (immediately) CameraMover.Init(place, InitialDistance, InitialPolar, InitialAzimuth, Fov, FovCenter);
        else CameraMover.SetDesired(place, InitialDistance, InitialPolar, Fov, FovCenter);
    }

    protected override void OnEnable() => SetInitial(immediately: false);
    protected override void OnStart() => SetInitial(immediately: true);

    protected override void Update()
    {
        if (GameTime.Delta > LongFrame) return;
        var isTouched = Input.AnyWentDown || Input.IsPointerHeld() || Input.PointerDelta != Vector2.Zero;
        _rest = isTouched ? 0 : _rest + GameTime.Delta;
        if (_rest >= RestSeconds) Turn(GameTime.Delta * RotationSpeed);
        else if (_turned != 0) Turn(MathF.Abs(_turned) < .01f ? -_turned : _turned * (MathF.Pow(BackPerSecond, GameTime.Delta) - 1));
    }

    private void Turn(float degrees)
    {
        _turned = Maths.AngleBetween(0, _turned + degrees); // back the short way round
        if (Podium.Exists()) Podium.TurnLocal(Vector3.UnitY, degrees);
        else if (CameraMover is not null) CameraMover.DesiredAzimuth += degrees;
    }
}
