using System.Numerics;
using QVX.Customizer;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Race.TrafficLight;

/// <summary>
/// The start tree of drag races: shows each lane when its car is in position, counts down in three yellow rows, and shows a good or a
/// false start.
/// </summary>
public sealed class LogicTrafficLightDragRace : ITrafficLightData
{
    /// <summary>Ticks after the start in which a lane may still change.</summary>
    private const int LastTicks = 100;

    private readonly bool[] _lamps = new bool[(int)TrafficLightLamp.RaceLineThird + 1];
    private readonly IDragRaceMode _race;
    private readonly DragTrafficLightBalance _settings;
    private readonly float _preStage, _stage;

    public LogicTrafficLightDragRace(IDragRaceMode raceModeDragRaceMode, DragTrafficLightBalance settings, Vector3 preStagePosition, Vector3 stagePosition)
    {
        (_race, _settings, _preStage, _stage) = (raceModeDragRaceMode, settings, preStagePosition.X, stagePosition.X);
        _race.Logic.OnFixedUpdate += OnFixedUpdate;
    }

    public bool IsLightOn(TrafficLightLamp type) => (uint)type < _lamps.Length && _lamps[(int)type];

    private void OnFixedUpdate(long tick)
    {
        var start = _race.Logic.StartTick;
        var third = start - _settings.DelayGreen.TimeToTick();
        var second = third - _settings.DelayThirdYellow.TimeToTick();
        _lamps[(int)TrafficLightLamp.RaceLineFirst] = tick >= second - _settings.DelaySecondYellow.TimeToTick();
        _lamps[(int)TrafficLightLamp.RaceLineSecond] = tick >= second;
        _lamps[(int)TrafficLightLamp.RaceLineThird] = tick >= third;
        SetLane(TrafficLightLamp.RacePlayerPreStage, _race.PlayerCar);
        SetLane(TrafficLightLamp.RaceOpponentPreStage, _race.OpponentCar);
        if (tick > start + LastTicks || _race.Logic.IsRaceEnded) _race.Logic.OnFixedUpdate -= OnFixedUpdate;
    }

    /// <param name="first">The first of the lane's four lamps, which follow one another.</param>
    private void SetLane(TrafficLightLamp first, CarBuilder.CarData? car)
    {
        if (car is null) return;
        var lane = _lamps.AsSpan((int)first, 4);
        var isFalseStart = car.Vyro!.CommonCar.IsFalseStart;
        lane[0] = car.FrontLocatorPosition.X >= _preStage;
        lane[1] = car.FrontLocatorPosition.X >= _stage;
        lane[2] = _race.RaceIsStarted && !isFalseStart;
        lane[3] = isFalseStart;
    }
}
