using System.Numerics;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>
/// Makes a wheel jump by a few centimetres, as on a rough road. The height depends on the position on the road, for front and rear
/// wheels alike; whether a wheel jumps is random.
/// </summary>
public sealed class WheelTrill : Component
{
    /// <summary>
    /// Decisions are made at this rate, for which <see cref="Probability"/> was chosen; at the frame rate, the wheel would calm down or
    /// shiver.
    /// </summary>
    private const float DecisionsPerSecond = 60;

    private VYROCar? _car;
    private float _distance, _distanceToRoot, _pendingDecisions;
    private bool _isSmooth;

    /// <summary>Metres of road before the first decision.</summary>
    public float Period { get; set; } = 3;

    /// <summary>Percentage of decisions after which the wheel stays down.</summary>
    public int Probability { get; set; } = 85;
    public float MaxAmplitude { get; set; } = .03f;
    public float VelocityKoef { get; set; } = .007f;

    protected override void OnStart()
    {
        _car = Object.GetAbove<VYROCar>();
        if (_car is null)
        {
            Enabled = false;
            return;
        }
        // Positive ahead of the car's origin.
        _distanceToRoot = Vector3.Dot(Transform.Position - _car.Transform.Position, _car.Transform.Forward);
    }

    // The car resets its wheels every frame, so the jumps do not accumulate.
    protected override void LateUpdate()
    {
        var speed = MathF.Abs(Vector3.Dot(_car!.Velocity, _car.Transform.Forward));
        _distance += speed * GameTime.Delta;
        var height = GetOffsetByDistance(_distance + _distanceToRoot);
        if (height > 0) Transform.Position += _car.Transform.Up * height;
    }

    private float GetOffsetByDistance(float distance)
    {
        _pendingDecisions += GameTime.Delta * DecisionsPerSecond;
        if (MathF.Abs(distance) >= Period && _pendingDecisions >= 1)
        {
            _pendingDecisions = 0;
            _isSmooth = Probability >= VisualRandom.Shared.Below(100);
        }
        if (_isSmooth) return 0;
        var highest = MathF.Min(1, _car!.Velocity.Length() * VelocityKoef) * MaxAmplitude;
        return Math.Clamp(MathF.Tan(distance), 0, highest) * GameTime.Scale;
    }
}
