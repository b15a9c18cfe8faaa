using QVX.SerializationData.Balance.Impl;

namespace QVX.Race.TrafficLight;

/// <summary>Red, then red and yellow, then green at the start.</summary>
public sealed class LogicTrafficLightClassic : ITrafficLightData
{
    private readonly IDragRaceMode _race;
    private readonly ClassicTrafficLightBalance _settings;
    private bool _red = true, _yellow, _green;

    public LogicTrafficLightClassic(IDragRaceMode raceModeDragRaceMode, ClassicTrafficLightBalance settings)
    {
        (_race, _settings) = (raceModeDragRaceMode, settings);
        _race.Logic.OnFixedUpdate += OnFixedUpdate;
    }

    public bool IsLightOn(TrafficLightLamp type) => type switch
    {
        TrafficLightLamp.ClassicRed => _red,
        TrafficLightLamp.ClassicYellow => _yellow,
        TrafficLightLamp.ClassicGreen => _green,
        _ => false,
    };

    private void OnFixedUpdate(long tick)
    {
        var start = _race.Logic.StartTick;
        _green = tick >= start;
        _red = !_green;
        _yellow = _red && tick >= start - _settings.DelayGreen.TimeToTick();
        if (tick > start || _race.Logic.IsRaceEnded) _race.Logic.OnFixedUpdate -= OnFixedUpdate;
    }
}

public static class TrafficLightExtension
{
    /// <summary>Converts seconds to whole ticks of the race.</summary>
    public static int TimeToTick(this float time) => (int)MathF.Round(time / .02f);
}
