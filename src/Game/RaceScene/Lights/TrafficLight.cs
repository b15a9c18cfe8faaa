using Vantra;

namespace QVX.Race.TrafficLight;

/// <summary>On the root of a start light: shows on its lamps what a logic says.</summary>
public sealed class TrafficLight : Component
{
    private Lamps[] _lamps = [];
    private ITrafficLightData? _data;

    public void Setup(ITrafficLightData data)
    {
        (_data, _lamps) = (data, [.. Object.GetAllBelow<Lamps>(includeInactive: true)]);
        Update();
    }

    protected override void Update()
    {
        foreach (var lamp in _lamps) lamp.Switch(_data!.IsLightOn(lamp.Type));
    }
}

public interface ITrafficLightData
{
    /// <summary>Off for a lamp that this light does not have.</summary>
    bool IsLightOn(TrafficLightLamp type);
}
