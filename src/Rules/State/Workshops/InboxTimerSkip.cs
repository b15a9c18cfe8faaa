using Newtonsoft.Json;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Game.Items;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl.TimersSkip;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>The timers that can be ended at once.</summary>
[Record]
public enum DebugTimerType
{
    Unknown = 0,
    Upgrade = 1,
    Customisation = 2,
    Maintenance = 3,
    Workshop = 4,
    DailyDeals = 5,
}

/// <summary>Changes the end of a timer, for a price.</summary>
/// <param name="carObjectId">The car that is being worked on; null for timers of workshops and deals.</param>
/// <param name="timeEnd">The new end of the timer.</param>
/// <param name="costTime">The previous end of the timer. The price depends on the time until then.</param>
/// <param name="debugSkip">Whether the change is free.</param>
public sealed class InboxTimerSkip(
    string? id, string? sender, string? carObjectId, DateTime timeEnd, DateTime costTime, DebugTimerType timerType, bool debugSkip)
    : InboxCarCommand(carObjectId, id, sender)
{
    private TimersSkipBalance? _settings;
    private ItemAmount _cost = ItemAmount.None;

    [JsonProperty] public DateTime TimeEnd { get; set; } = timeEnd;
    [JsonProperty] public DateTime CostTime { get; set; } = costTime;
    [JsonProperty] public DebugTimerType TimerType { get; set; } = timerType;
    [JsonProperty] public bool DebugSkip { get; set; } = debugSkip;

    public static ItemSourceType GetItemSourceType(DebugTimerType timerType) => timerType switch
    {
        DebugTimerType.Upgrade => ItemSourceType.TimerSkipUpgrade,
        DebugTimerType.Customisation => ItemSourceType.TimerSkipCustomization,
        DebugTimerType.Maintenance => ItemSourceType.TimerSkipMaintenance,
        DebugTimerType.Workshop => ItemSourceType.TimerSkipWorkshop,
        DebugTimerType.DailyDeals => ItemSourceType.TimerSkipDailyDeals,
        _ => ItemSourceType.TimerSkip,
    };

    protected override bool Check()
    {
        if (TimerType is DebugTimerType.Upgrade or DebugTimerType.Customisation or DebugTimerType.Maintenance && !base.Check()) return false;
        if (DebugSkip) return true;

        _settings = Context.GameBalance.TimersSkipBalance;
        if (_settings is null)
        {
            Log.Error("Unable to get daily deals balance.");
            return false;
        }
        _cost = SharedTimersSkipHelper.GetSkipCost(CostTime - IssueTime, _settings);
        return Context.Inventory.ContainsItemAmount(_cost);
    }

    protected override void Execute()
    {
        if (_settings is not null) Context.Inventory.Charge(_cost, GetItemSourceType(TimerType), _settings.Name);
        switch (TimerType)
        {
            case DebugTimerType.Maintenance: CarState.DurabilityState.SkipMaintenance(this, TimeEnd); break;
            case DebugTimerType.Customisation: CarState.CustomizationState.SkipInstallation(this, TimeEnd); break;
            case DebugTimerType.Upgrade: CarState.UpgradesState.SkipInstallation(this, TimeEnd); break;
        }
    }
}
