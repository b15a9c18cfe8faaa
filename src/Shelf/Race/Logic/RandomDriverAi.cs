using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Utilities;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>Chooses a random grade for each shift and waits for it, so it often shifts badly. The tick is the random seed.</summary>
public sealed class RandomDriverAi : DriverAi
{
    private Grade _nextGearUpOpponent = Grade.GOOD;

    public override CarControl ProcessCarControlAI(CommonCar car, long tick)
    {
        var points = GetPoints(car);
        var grade = StatisticsUtils.CalculateRpmGrade((int)car.Rpm, points[PointIndex(car, points)], DragRaceLogic.OptimalLaunchWidthInRpm);
        if (_nextGearUpOpponent != Grade.EARLY && grade != _nextGearUpOpponent) return CarControl.Unknown;

        _nextGearUpOpponent = new Rand(tick).NextDouble() switch
        {
            < 0.1 => Grade.OVERREV,
            < 0.4 => Grade.PERFECT,
            _ => Grade.GOOD,
        };
        return CarControl.GearUp;
    }

    public override float ProcessStartAccelAI(CommonCar car, long tick) => 0;

    public override float ProcessBurnoutAccelAI(CommonCar car, long tick) => 0;

    public override float ProcessBurnoutBonusAI(CommonCar car, long tick) => 0;
}
