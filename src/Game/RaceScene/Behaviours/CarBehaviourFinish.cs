using System.Numerics;
using QVX.Customizer;
using QVX.Race;
using Vantra;

namespace QVX;

/// <summary>
/// Matches the picture to the timing. The race times the front wheels at their position before the physics step, but players who
/// watch the finish compare the noses. So the displayed car is gradually shifted by its nose's lead over that position, a metre
/// at most, and its nose crosses the line at the moment that counts.
/// </summary>
public sealed class CarBehaviourFinish(DragRace dragRace, CarBuilder.CarData car) : CarBehaviour(dragRace, car)
{
    private readonly float _start = dragRace.StartPoint.Position.X;
    private float? _ahead;
    private float _back;

    public override bool Update()
    {
        if (!DragRaceProvider.RaceIsStarted) return false;
        var (shown, timed) = (Car.Interpolation!, Car.Vyro!.CommonCar.PositionByFrontWheel.X);
        _ahead ??= Car.Vyro.Position.X + shown.Offset.X + Car.Geometry!.Bounds.Max.Z - (_start + timed);
        var share = Math.Clamp(timed / DragRaceProvider.Logic.Distance, 0, 1);
        var back = share * (_ahead.Value + Car.Vyro.Velocity.X * GameTime.FixedStep);
        shown.AddOffset((_back - back) * Vector3.UnitX);
        _back = back;
        return share == 1;
    }
}
