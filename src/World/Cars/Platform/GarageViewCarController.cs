using System.Numerics;
using QVX.Render;
using Vantra;

namespace Q2X.Dealer;

/// <summary>A car that nobody touches turns slowly, to be seen from all sides. The next press sends it back to its heading.</summary>
public sealed class GarageViewCarController : Component
{
    private const float LongFrame = .5f;

    private float _rest;
    private bool _isTurning;

    /// <summary>Degrees a second.</summary>
    [Authored] public float RotationSpeed { get; set; } = 1.5f;

    /// <summary>Seconds without a hand on anything.</summary>
    [Authored] public float Delay { get; set; } = 8;

    /// <summary>Stands on the podium that turns.</summary>
    [Authored] public required PlatformRotator Rotator { get; init; }
    [Authored] public required FreeLookAxisPresetSetter ViewController { get; init; }

    /// <summary>The view that shows the whole car. Who looks at a part of it keeps it before him.</summary>
    [Authored] public required string View { get; init; }

    protected override void OnDisable() => (_rest, _isTurning) = (0, false);

    protected override void Update()
    {
        if (GameTime.Delta > LongFrame) return;
        if (Input.AnyWentDown || Rotator.IsTurned || ViewController.ValueName != View)
        {
            if (_isTurning && !Rotator.IsTurned) Rotator.RestoreAngle();
            (_rest, _isTurning) = (0, false);
            return;
        }
        _rest = Input.PointerDelta == Vector2.Zero ? _rest + GameTime.Delta : 0;
        if (_rest < Delay) return;
        _isTurning = true;
        Rotator.Transform.TurnLocal(Vector3.UnitY, GameTime.Delta * RotationSpeed);
    }
}
