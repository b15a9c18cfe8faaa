using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>Animates the driver, who holds the wheel and looks in the driving direction.</summary>
public sealed class DriverAnimationController : Component
{
    [Authored] public required Transform Head { get; init; }

    /// <summary>Arms and wheel, which turn together.</summary>
    [Authored] public required Transform Hands { get; init; }

    /// <summary>Whether the hands follow the real steering; otherwise they only make small corrections.</summary>
    [Authored] public bool Drift { get; init; }

    public VYROCar? Car { get; set; }

    /// <summary>Poses the hands: full lock to either side at 0 and 1, straight ahead at ½.</summary>
    public void Sample(float time) => Hands.LocalEulerAngles = new(0, 0, (time - .5f) * 2 * 80);

    protected override void Update()
    {
        if (Car is null) return;
        var time = (float)(GameTime.Now * .5 % 4096);
        var steer = Drift
            ? Car.GetSteer()
            : (SmoothNoise.At(0, time) - .5f) * Math.Clamp(Car.SpeedKmh * .01f, 0, 3);
        Sample((steer + 1) * .5f);
        Head.LocalEulerAngles = new(
            (SmoothNoise.At(0, time) - .5f) * 5,
            -10 * steer + (SmoothNoise.At(time, time) - .5f) * 5,
            -30 * steer + (SmoothNoise.At(time, 0) - .5f) * 40);
    }
}
