using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>A start light. Delays are in seconds.</summary>
public abstract class TrafficLightBalance : BaseBalance, IAssetRefCollection
{
    public AssetRef Template { get; set; } = AssetRef.None;

    /// <summary>Whether the light is shown on the screen instead of beside the road.</summary>
    public bool IsUi { get; set; }

    public IEnumerable<AssetRef> GetRefs() => [Template];
}

/// <summary>Red, then yellow, then green.</summary>
public sealed class ClassicTrafficLightBalance : TrafficLightBalance
{
    /// <summary>How long yellow is on before the start.</summary>
    public float DelayGreen { get; set; }
}

/// <summary>The Christmas tree: three yellow lamps, one after the other, then green.</summary>
public sealed class DragTrafficLightBalance : TrafficLightBalance
{
    public float DelaySecondYellow { get; set; }
    public float DelayThirdYellow { get; set; }

    /// <summary>From the third lamp to the start.</summary>
    public float DelayGreen { get; set; }

    public bool IsGreenDelayRandom { get; set; }
    public float MinGreenDelayRandom { get; set; }
    public float MaxGreenDelayRandom { get; set; }
}

/// <summary>Shows a countdown on the screen.</summary>
public sealed class CountdownTrafficLightBalance : TrafficLightBalance
{
    /// <summary>The time before the start at which the countdown begins.</summary>
    [Column("DelayGreen")] public float DelayCountdown { get; set; }
}
