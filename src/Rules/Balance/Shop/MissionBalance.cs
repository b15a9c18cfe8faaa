using QVX.Serialization;

namespace QVX.SerializationData.Balance.Impl;

[Record(RecordModule.Data)]
public enum MissionType
{
    Daily = 0,
    Weekly = 1,

    /// <summary>Can be completed only once.</summary>
    Regular = 2,
}

[Record(RecordModule.Data)]
public enum MissionTriggerType
{
    LaunchGame = 0,
    WinRace = 1,
    CompletePvpDuels = 2,
    BuyAnyItem = 3,
    SpendTicket = 4,
}

public sealed class MissionBalance : BaseBalance
{
    public string DescriptionKey { get; set; } = null!;
    public MissionType MissionType { get; set; }
    public MissionTriggerType TriggerType { get; set; }
    public int Queue { get; set; }
    public float TargetAmount { get; set; }

    /// <summary>Daily points, which are paid in addition to <see cref="Reward"/>.</summary>
    public ItemAmount ProgressReward { get; set; } = ItemAmount.None;

    public ItemArray Reward { get; set; } = [];

    public void Initialize(GameBalance balance)
    {
        ProgressReward.Initialize(balance);
        foreach (var amount in Reward) amount.Initialize(balance);
    }
}

/// <summary>A reward for reaching a number of points in one day.</summary>
public sealed class DailyMissionsRewardBalance : BaseBalance
{
    public int CurrencyRequired { get; set; }
    public ItemArray Reward { get; set; } = [];

    public void Initialize(GameBalance balance)
    {
        foreach (var amount in Reward) amount.Initialize(balance);
    }
}
