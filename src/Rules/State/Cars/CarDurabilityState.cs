using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>A car's wear, and the maintenance that removes it.</summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed partial class CarDurabilityState
{
    // Rounding to this many decimals removes the errors of converting units or percent to a fraction and back.
    private const int PrecisionDecimals = 9;

    /// <summary>When the last maintenance ends, or has ended.</summary>
    [JsonProperty] private DateTime _timeUpdate;

    [JsonProperty] private TimeSpan _timeDuration;

    private string _carObjectId = "";
    private CarBalance _carBalance = null!;
    private GameTimeManager? _timeManager;

    /// <summary>Raised with the id of the car's model.</summary>
    public event Action<string>? MaintenanceStarted;

    /// <summary>Raised with the id of the car's model, before the durability is restored.</summary>
    public event Action<string>? MaintenanceCompleted;

    /// <summary>1 in perfect condition, 0 worn out.</summary>
    [JsonProperty] public double DurabilityPercentage { get; private set; } = 1;

    /// <summary>The durability after the running maintenance; 0 if there is none.</summary>
    [JsonProperty] public double RefreshableDurabilityPercentage { get; private set; }

    /// <summary>The type of the running maintenance.</summary>
    [JsonProperty] public MaintenanceType MaintenanceType { get; private set; }

    public TimeSpan MaintenanceDuration => _timeDuration;

    /// <summary>What is left of <see cref="CarBalance.Durability"/>.</summary>
    public int DurabilityUnits => CountUnits(DurabilityPercentage);

    public bool IsInMaintenance => _timeUpdate > _timeManager.GetTime();

    /// <summary>The end of the last maintenance, even if it is over.</summary>
    public DateTime MaintenanceEnd => _timeUpdate;

    /// <summary>Negative if there is no maintenance.</summary>
    public TimeSpan RemainingMaintenanceTime => _timeUpdate - _timeManager.GetTime();

    /// <summary>The durability in whole percent. It rises during a maintenance, and stays at the top until the timer applies the result.</summary>
    public int CurrentDurabilityInPercentage
    {
        get
        {
            var current = DurabilityPercentage;
            if (MaintenanceType != MaintenanceType.None)
            {
                var left = _timeDuration > TimeSpan.Zero ? Math.Clamp(RemainingMaintenanceTime / _timeDuration, 0, 1) : 0;
                current += (RefreshableDurabilityPercentage - DurabilityPercentage) * (1 - left);
            }
            return (int)Math.Round(current * 100, PrecisionDecimals);
        }
    }

    public void Initialize(string carObjectId, CarBalance carBalance, GameTimeManager? timeManager)
    {
        (_carObjectId, _carBalance, _timeManager) = (carObjectId, carBalance, timeManager);
        _timeUpdate = _timeUpdate.ClampFutureEnd(_timeDuration, timeManager.GetTime());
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

    /// <summary>
    /// Also reduces the durability after a running maintenance. A copy that processes the race
    /// only after the maintenance therefore gets the same result.
    /// </summary>
    public void Wear(int units)
    {
        SetDurabilityUnits(DurabilityUnits - units);
        if (RefreshableDurabilityPercentage > 0) RefreshableDurabilityPercentage = Math.Max(0, (double)(CountUnits(RefreshableDurabilityPercentage) - units) / _carBalance.Durability);
    }

    private int CountUnits(double fraction) => (int)Math.Ceiling(Math.Round(fraction * _carBalance.Durability, PrecisionDecimals));

    /// <summary>Changes the end of the running maintenance.</summary>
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
        // Also reset if the durability has become higher in the meantime. Otherwise this value would be a free repair at the next start.
        RefreshableDurabilityPercentage = 0;
    }
}
