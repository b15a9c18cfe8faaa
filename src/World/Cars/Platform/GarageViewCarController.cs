using System.Numerics;
using QVX.Render;
using Vantra;

namespace Q2X.Dealer;

/// <summary>Shows a car from all sides without input: turns the podium slowly, or moves the camera around.</summary>
public sealed class GarageViewCarController : Component, IGarageView
{
    private const float LongFrame = .5f, BackPerSecond = .02f;

    private float _secondsWithoutInput, _turned;

    [Authored] public float InitialDistance { get; set; } = 8;
    [Authored] public float InitialPolar { get; set; } = 10;
    [Authored] public float InitialAzimuth { get; set; }
    [Authored] public float Fov { get; set; } = 30;
    [Authored] public Vector2 FovCenter { get; set; } = new(.5f, .5f);

    /// <summary>Degrees a second.</summary>
    [Authored] public float RotationSpeed { get; set; } = 1.5f;

    /// <summary>Seconds without input before the podium turns; any input returns it to its heading. At 0 it always turns.</summary>
    [Authored] public float RestSeconds { get; set; }

    /// <summary>If null, the camera moves instead.</summary>
    [Authored(Optional = true)] public Transform? Podium { get; init; }

    /// <summary>Null where screens select the view.</summary>
    [Authored(Optional = true)] public GarageCameraMover? CameraMover { get; init; }
    [Authored(Optional = true)] public Transform? PointOfInterest { get; init; }

    GarageCameraMover IGarageView.CameraMover => CameraMover!;

    /// <param name="immediately">Whether the camera jumps; otherwise it glides, and stays on its side of the car.</param>
    public void SetInitial(bool immediately)
    {
        if (CameraMover is null) return;
        var place = PointOfInterest?.Position ?? Vector3.Zero;
        if (immediately) CameraMover.Init(place, InitialDistance, InitialPolar, InitialAzimuth, Fov, FovCenter);
        else CameraMover.SetDesired(place, InitialDistance, InitialPolar, Fov, FovCenter);
    }

    protected override void OnEnable() => SetInitial(immediately: false);
    protected override void OnStart() => SetInitial(immediately: true);

    /// <summary>Otherwise the car would turn back before the player's eyes when they return to the place.</summary>
    protected override void OnDisable()
    {
        Turn(-_turned);
        _secondsWithoutInput = 0;
    }

    protected override void Update()
    {
        if (GameTime.Delta > LongFrame) return;
        var isTouched = Input.AnyWentDown || Input.IsPointerHeld() || Input.PointerDelta != Vector2.Zero;
        _secondsWithoutInput = isTouched ? 0 : _secondsWithoutInput + GameTime.Delta;
        if (_secondsWithoutInput >= RestSeconds) Turn(GameTime.Delta * RotationSpeed);
        else if (_turned != 0) Turn(MathF.Abs(_turned) < .01f ? -_turned : _turned * (MathF.Pow(BackPerSecond, GameTime.Delta) - 1));
    }

    private void Turn(float degrees)
    {
        _turned = Maths.AngleBetween(0, _turned + degrees); // back the short way round
        if (Podium.Exists()) Podium.TurnLocal(Vector3.UnitY, degrees);
        else if (CameraMover is not null) CameraMover.DesiredAzimuth += degrees;
    }
}
