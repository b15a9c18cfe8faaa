using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>A car's wear, and the maintenance that takes it off.</summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed partial class CarDurabilityState
{
    // What a unit or a percent loses on its way through a fraction lies far below this.
    private const int NoiselessDecimals = 9;

    /// <summary>When the last maintenance ends, or has ended.</summary>
    [JsonProperty] private DateTime _timeUpdate;

    [JsonProperty] private TimeSpan _timeDuration;

    private string _carObjectId = "";
    private CarBalance _carBalance = null!;
    private GameTimeManager? _timeManager;

    /// <summary>With the id of the car's model.</summary>
    public event Action<string>? MaintenanceStarted;

    /// <summary>With the id of the car's model. The durability is restored after it.</summary>
    public event Action<string>? MaintenanceCompleted;

    /// <summary>1 in perfect condition, 0 worn out.</summary>
    [JsonProperty] public double DurabilityPercentage { get; private set; } = 1;

    /// <summary>Where the running maintenance leads; 0 when there is none.</summary>
    [JsonProperty] public double RefreshableDurabilityPercentage { get; private set; }

    /// <summary>The maintenance that runs.</summary>
    [JsonProperty] public MaintenanceType MaintenanceType { get; private set; }

    public TimeSpan MaintenanceDuration => _timeDuration;

    /// <summary>What is left of <see cref="CarBalance.Durability"/>.</summary>
    public int DurabilityUnits => CountUnits(DurabilityPercentage);

    public bool IsInMaintenance => _timeUpdate > _timeManager.GetTime();

    /// <summary>Of the last maintenance, also of one that is over.</summary>
    public DateTime MaintenanceEnd => _timeUpdate;

    /// <summary>Below zero when there is none.</summary>
    public TimeSpan RemainingMaintenanceTime => _timeUpdate - _timeManager.GetTime();

    /// <summary>Whole percents; they rise while the maintenance runs.</summary>
    public int CurrentDurabilityInPercentage
    {
        get
        {
            var current = DurabilityPercentage;
            if (RemainingMaintenanceTime is var remaining && remaining > TimeSpan.Zero)
                current += (RefreshableDurabilityPercentage - DurabilityPercentage) * (1 - (float)remaining.Ticks / _timeDuration.Ticks);
            return (int)Math.Round(current * 100, NoiselessDecimals);
        }
    }

    public void Initialize(string carObjectId, CarBalance carBalance, GameTimeManager? timeManager)
    {
        (_carObjectId, _carBalance, _timeManager) = (carObjectId, carBalance, timeManager);
        _timeUpdate = _timeUpdate.GetEndWithin(_timeDuration, timeManager.GetTime());
        if (!IsInMaintenance) MaintenanceType = MaintenanceType.None;
        if (IsInMaintenance || RefreshableDurabilityPercentage > 0) CompleteOrWait();
    }

    /// <inheritdoc cref="CarState.ForgetJobsBefore"/>
    public void ForgetMaintenanceBefore(DateTime time)
    {
        if (_timeUpdate <= time) _timeUpdate = default;
    }

    public void SetDurabilityPercentage(double fraction) => DurabilityPercentage = Math.Clamp(fraction, 0, 1);

    public void SetDurabilityUnits(int units) => SetDurabilityPercentage((double)units / _carBalance.Durability);

    /// <summary>Takes it also off what the running maintenance leads to: whoever hears of the race only after its end has the same car.</summary>
    public void Wear(int units)
    {
        SetDurabilityUnits(DurabilityUnits - units);
        if (RefreshableDurabilityPercentage > 0) RefreshableDurabilityPercentage = Math.Max(0, (double)(CountUnits(RefreshableDurabilityPercentage) - units) / _carBalance.Durability);
    }

    private int CountUnits(double fraction) => (int)Math.Ceiling(Math.Round(fraction * _carBalance.Durability, NoiselessDecimals));

    /// <summary>Lets the running maintenance end at another time.</summary>
    public void SkipMaintenance(Command command, DateTime timeEnd)
    {
        _timeUpdate = timeEnd;
        _timeDuration = timeEnd - command.IssueTime;
        CompleteOrWait();
        command.MarkDirty(_carObjectId);
    }

    private void StartMaintenance(InboxWorkshopCarMaintenance command, TimeSpan maintenanceDuration)
    {
        var maintenance = command.MaintenanceBalance;
        MaintenanceType = maintenance.Type;
        _timeDuration = maintenanceDuration;
        _timeUpdate = command.IssueTime + maintenanceDuration;
        MaintenanceStarted.TryInvoke(_carBalance.Id);

        RefreshableDurabilityPercentage = Math.Max(maintenance.RestoreToPercentage, DurabilityPercentage);
        CompleteOrWait();
        command.MarkDirty(_carObjectId);
    }

    private void CompleteOrWait()
    {
        if (IsInMaintenance) _timeManager?.AddTimer(this, _timeUpdate, Complete);
        else Complete();
    }

    private void Complete()
    {
        _timeManager?.ClearTimer(this);
        MaintenanceType = MaintenanceType.None;
        MaintenanceCompleted.TryInvoke(_carBalance.Id);

        if (DurabilityPercentage < RefreshableDurabilityPercentage) SetDurabilityPercentage(RefreshableDurabilityPercentage);
        // Also when somebody has restored more meanwhile: what is left here would be a free repair at the next start.
        RefreshableDurabilityPercentage = 0;
    }
}
