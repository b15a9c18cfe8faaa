namespace QVX.SerializationData.Balance.Impl;

public sealed class FeatureSwitchBalance : BaseBalance
{
    /// <summary>Whether the server validates the times of campaign and division races by simulating them again.</summary>
    public bool RaceValidation { get; set; }

    public bool SpecialOffer { get; set; }
}

/// <summary>When players are asked to rate the game.</summary>
public sealed class RateUsSettingsBalance : BaseBalance
{
    /// <summary>The campaign race after which players are asked for the first time.</summary>
    public string FirstShowRaceRequirement { get; set; } = null!;

    public int RetryIntervalDays { get; set; }
    public int MaxRetryCount { get; set; }
}
