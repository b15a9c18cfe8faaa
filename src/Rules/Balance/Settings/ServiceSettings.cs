namespace QVX.SerializationData.Balance.Impl;

public sealed class FeatureSwitchBalance : BaseBalance
{
    /// <summary>Whether the times of campaign and division races are driven again by the server.</summary>
    public bool RaceValidation { get; set; }

    public bool SpecialOffer { get; set; }
}

/// <summary>When players are asked to rate the game.</summary>
public sealed class RateUsSettingsBalance : BaseBalance
{
    /// <summary>Name of the campaign race after which they are asked first.</summary>
    public string FirstShowRaceRequirement { get; set; } = null!;

    public int RetryIntervalDays { get; set; }
    public int MaxRetryCount { get; set; }
}
