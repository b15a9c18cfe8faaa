using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>Camera effects that convey the forces of driving: the push of the launch, the kick of a shift, the pull of the nitro.</summary>
internal sealed class CameraKick
{
    /// <summary>Parameters of the film's state machine: one falls from 1 to 0 after a shift, the other rises and falls with the nitro.</summary>
    public const string GearParameter = "Gear", NitroParameter = "Nitro";

    /// <summary>The layer that animates these parameters. Its weight scales their effect.</summary>
    public const int ModifiersLayer = 1;

    private const float KickMetres = .1f, NitroDegrees = 6;

    /// <summary>Time that the camera needs to reach a new speed; meanwhile it lags behind by a share of the difference.</summary>
    private const float LagSeconds = .45f, LagShare = .2f, MinLag = -.4f, MaxLag = 1.5f;

    private float? _lastPlace;
    private float _followedSpeed;

    /// <summary>Offset of the camera backwards, in metres.</summary>
    public float BackwardOffset { get; private set; }

    /// <summary>Degrees by which the nitro widens the view.</summary>
    public float ExtraFieldOfView { get; private set; }

    public void Update(Car car, StateMachine machine)
    {
        var seconds = GameTime.Delta;
        if (seconds <= 0) return;
        // Measured on the displayed car: the simulated one changes its speed in steps.
        var place = car.Transform.Position.X;
        var speed = (place - (_lastPlace ?? place)) / seconds;
        _lastPlace = place;
        _followedSpeed += (speed - _followedSpeed) * MathF.Min(1, seconds / LagSeconds);
        var weight = machine.Layers[ModifiersLayer].Weight;
        BackwardOffset = Math.Clamp((speed - _followedSpeed) * LagShare, MinLag, MaxLag) + weight * KickMetres * machine.Get(GearParameter);
        ExtraFieldOfView = weight * NitroDegrees * machine.Get(NitroParameter);
    }
}
