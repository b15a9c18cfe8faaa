using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>What the driver feels and the camera shows: the push of the launch, the kick of a shift, the pull of the nitro.</summary>
internal sealed class RoadFeel
{
    /// <summary>Of the film's machine: each runs from 0 to 1 after a shift, and up and down again with the nitro.</summary>
    public const string GearParameter = "Gear", NitroParameter = "Nitro";

    /// <summary>The layer that moves them. Its weight damps them.</summary>
    public const int ModifiersLayer = 1;

    private const float KickMetres = .1f, NitroDegrees = 6;

    /// <summary>The camera takes that long to take up a new speed; meanwhile the car runs ahead by a share of the difference.</summary>
    private const float LagSeconds = .45f, LagShare = .2f, LeastLag = -.4f, MostLag = 1.5f;

    private float? _place;
    private float _followedSpeed;

    /// <summary>Backwards, in metres.</summary>
    public float Back { get; private set; }

    /// <summary>Degrees by which the nitro widens the view.</summary>
    public float Widening { get; private set; }

    public void Update(Car car, StateMachine machine)
    {
        var seconds = GameTime.Delta;
        if (seconds <= 0) return;
        // Of the shown car: the simulated one changes its speed in steps.
        var place = car.Transform.Position.X;
        var speed = (place - (_place ?? place)) / seconds;
        _place = place;
        _followedSpeed += (speed - _followedSpeed) * MathF.Min(1, seconds / LagSeconds);
        var weight = machine.Layers[ModifiersLayer].Weight;
        Back = Math.Clamp((speed - _followedSpeed) * LagShare, LeastLag, MostLag) + weight * KickMetres * machine.Get(GearParameter);
        Widening = weight * NitroDegrees * machine.Get(NitroParameter);
    }
}
