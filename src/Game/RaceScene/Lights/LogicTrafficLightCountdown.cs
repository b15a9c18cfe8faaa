namespace QVX.Race.TrafficLight;

/// <summary>The countdown on the screen: its digits, its sounds, and the signal to go. A false start ends it.</summary>
/// <param name="time">Seconds that the digits last.</param>
public sealed class LogicTrafficLightCountdown(IDragRaceMode raceModeDragRaceMode, float time) : ITrafficLightData
{
    /// <summary>The next second that a sound announces.</summary>
    private int _num = 3;

    public bool IsLightOn(TrafficLightLamp type)
    {
        if (!raceModeDragRaceMode.RaceIsPrepared || raceModeDragRaceMode.PlayerCar?.Vyro is { CommonCar.IsFalseStart: true }) return false;
        var timeToStart = raceModeDragRaceMode.TimeToStart;
        var before = _num;
        while (_num >= 0 && timeToStart < _num) _num--;
        if (_num < before) RaceDependencies.Current.Sound.PlayCount(isStart: _num < 0); // only the last one for a player who joins a duel late
        return type switch
        {
            TrafficLightLamp.CountDownGo => raceModeDragRaceMode.RaceIsStarted,
            TrafficLightLamp.CountDownDigits => timeToStart <= time,
            _ => false,
        };
    }
}
