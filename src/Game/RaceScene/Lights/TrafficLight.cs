using Vantra;

namespace QVX.Race.TrafficLight;

/// <summary>Sits on the root of a start light, and switches its lamps as the light's logic says.</summary>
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
    /// <summary>False for a lamp that this light does not have.</summary>
    bool IsLightOn(TrafficLightLamp type);
}
