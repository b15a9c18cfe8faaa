using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>A start light. Delays are in seconds.</summary>
public abstract class TrafficLightBalance : BaseBalance, IAssetRefCollection
{
    public AssetRef Template { get; set; } = AssetRef.None;

    /// <summary>Shown in the display, not beside the road.</summary>
    public bool IsUi { get; set; }

    public IEnumerable<AssetRef> GetRefs() => [Template];
}

/// <summary>Red, then yellow, then green.</summary>
public sealed class ClassicTrafficLightBalance : TrafficLightBalance
{
    /// <summary>How long yellow is on before the start.</summary>
    public float DelayGreen { get; set; }
}

/// <summary>The tree: three yellow lamps, one after the other, and green.</summary>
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

/// <summary>Digits in the display.</summary>
public sealed class CountdownTrafficLightBalance : TrafficLightBalance
{
    /// <summary>How long before the start the digits begin.</summary>
    [Column("DelayGreen")] public float DelayCountdown { get; set; }
}
