using System.Numerics;
using QVX.Customizer;
using QVX.Race;
using Vantra;
using Vyro;

namespace QVX;

/// <summary>
/// Rolls a car from the burnout to the start line. Only the displayed car moves; the simulated one waits until the race places it on
/// the line.
/// </summary>
public sealed class CarBehaviourMoveToStart(DragRace dragRace, CarBuilder.CarData car, Vector3 startPosition, bool isFirst)
    : CarBehaviour(dragRace, car)
{
    private const int TicksPerSecond = 50, TotalTicks = 250;

    /// <summary>The first car takes a random time: it arrives shortly before the other one, or is still rolling when the phase ends.</summary>
    private const int MinFirstTicks = 225, FirstTicksRange = 62;

    private readonly CarBehaviourMoveToStartPreset _preset = dragRace.RaceSettings!.FeatureSettings!.GetPreset(car.BurnoutSettings!.MoveCarToStartPresetType);

    private bool _isInitialized, _isFinished;
    private int _totalTicks;
    private Vector3 _offset;
    private float _distance, _prevDD, _prevTicks;

    public override bool Update()
    {
        if (!DragRaceProvider.RaceIsBurnouted || DragRaceProvider.RaceIsMovedToStart)
        {
            if (_isInitialized && !_isFinished) Stop();
            return _isFinished;
        }
        if (!_isInitialized) Initialize();

        float elapsed = DragRaceProvider.Loop.FixedTick - DragRaceProvider.Logic.BurnoutTick;
        var share = Math.Clamp(elapsed / _totalTicks, 0, 1);
        var travelled = _distance * _preset.MoveToStartCurve.Evaluate(share);
        Show(travelled);
        if (elapsed > _prevTicks)
        {
            Car.Vyro!.FakeVelocity = new((_prevDD - travelled) / (elapsed - _prevTicks) * TicksPerSecond, 0, 0);
            (_prevDD, _prevTicks) = (travelled, elapsed);
        }
        Car.Geometry!.BodyLocator.LocalRotation = Rotation.About(Vector3.UnitX, _preset.MaxMoveTiltAngle * _preset.TiltToStartCurve.Evaluate(share));
        return false;
    }

    private void Initialize()
    {
        _isInitialized = true;
        _totalTicks = isFirst ? MinFirstTicks + VisualRandom.Shared.Below(FirstTicksRange) : TotalTicks;
        _offset = Car.Interpolation!.Offset;
        // Measured from the simulated front: the displayed one still swings back from the burnout.
        var front = Vector3.Transform(Car.Root!.ToLocalPoint(Car.Geometry!.FrontLocator!.Position), Car.Vyro!.Rotation);
        _distance = startPosition.X - (Car.Vyro.Position + _offset + front).X;
    }

    private void Stop()
    {
        _isFinished = true;
        Show(_distance); // a roll that was cut short would leave the car behind the line
        Car.Vyro!.FakeVelocity = null;
        Car.Geometry!.BodyLocator.LocalRotation = Quaternion.Identity;
    }

    private void Show(float travelled) => Car.Interpolation!.SetOffset(_offset + travelled * Vector3.UnitX);
}
