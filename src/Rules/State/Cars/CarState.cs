using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>Everything that a player has changed on a car. Must be initialised with <see cref="Initialize"/> before use.</summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed class CarState(string? externalId, bool isTokenized, string? edition) : IUnit, IEquatable<CarState>
{
    [JsonProperty] private List<CarTuningState> _tuningStates = [];

    /// <summary>The <see cref="CarBalance.Id"/> of the car's model.</summary>
    [JsonProperty] public string? ExternalId { get; private set; } = externalId;

    [JsonProperty] public CustomizationState CustomizationState { get; private set; } = new() { NeedApplyPreinstalledCustomization = true };
    [JsonProperty] public CarUpgradesState UpgradesState { get; private set; } = new();
    [JsonProperty] public CarDurabilityState DurabilityState { get; private set; } = new();
    [JsonProperty] public CarStatistics CarStatistics { get; private set; } = new();

    /// <summary>Whether the car is a token on the blockchain.</summary>
    [JsonProperty] public bool IsTokenized { get; set; } = isTokenized;

    [JsonProperty] public string? Edition { get; set; } = edition;

    /// <summary>Whether the car is listed for sale and therefore cannot be driven.</summary>
    [JsonProperty] public bool IsLocked { get; private set; }

    [JsonProperty] public string? ThumbnailIconFileName { get; set; }

    /// <summary>Whether the look has changed since the thumbnail was created.</summary>
    public bool ThumbnailIconFileNameChanged { get; set; }

    /// <summary>The result of the last test drive. It is not stored.</summary>
    public RaceStatsState RaceStatsState { get; private set; } = new();

    /// <summary>The id of this individual car; empty for a car without an owner.</summary>
    public string ObjectId { get; private set; } = "";

    public CarBalance Balance { get; private set; } = null!;

    public Customize Customization
    {
        get => CustomizationState.Customization;
        set => CustomizationState.Customization = value;
    }

    public IEnumerable<CarUpgradeBalance> AllAvailableToInstallUpgrades => UpgradesState.GetAllUpgrades().Where(UpgradesState.CanInstall);

    public void Initialize(string carObjectId, UnitInitializer initializer)
    {
        ObjectId = carObjectId;
        Balance = initializer.GameBalance.GetCarById(ExternalId);
        UpgradesState.Initialize(carObjectId, Balance, initializer);
        DurabilityState.Initialize(carObjectId, Balance, initializer.TimeManager);
        CustomizationState.Initialize(carObjectId, initializer.TimeManager);

        if (CustomizationState.NeedApplyPreinstalledCustomization && Balance.PreinstalledCustomize is { } factoryLook)
            CustomizationState.ApplyPreinstalledCustomization(factoryLook);

        _tuningStates.AddRange(CarTuningState.CreateAll().Where(tuning => GetTuningState(tuning.GetType()) is null));
        foreach (var tuning in _tuningStates) tuning.Initialize(carObjectId, Balance, initializer);
    }

    /// <summary>
    /// Clears the jobs that had ended by the given time. A car that was stored
    /// while a clock was ahead would otherwise start them again.
    /// </summary>
    public void ForgetJobsBefore(DateTime time)
    {
        UpgradesState.ForgetInstallationBefore(time);
        DurabilityState.ForgetMaintenanceBefore(time);
        CustomizationState.ForgetInstallationBefore(time);
    }

    public CarTuningState? GetTuningState(Type type) => _tuningStates.Find(tuning => tuning.GetType() == type);
    public T? GetTuningState<T>() where T : CarTuningState => (T?)GetTuningState(typeof(T));

    public void Lock(bool value) => IsLocked = value;

    /// <summary>Continues the test drives of an earlier copy of this car, which is no longer in use: the unsaved tuning and the last result.</summary>
    public void ContinueTestsOf(CarState former)
    {
        RaceStatsState = former.RaceStatsState;
        foreach (var tuning in _tuningStates)
            if (former.GetTuningState(tuning.GetType()) is { } trial && trial.IsDirty()) tuning.CopyTrialFrom(trial);
    }

    /// <summary>
    /// Returns a copy for screens on which players try out looks. Only the look
    /// is copied; upgrades and wear are shared with this car.
    /// </summary>
    public CarState Copy() => new(ExternalId, IsTokenized, Edition)
    {
        ObjectId = ObjectId,
        Balance = Balance,
        CustomizationState = CustomizationState.Copy(),
        UpgradesState = UpgradesState,
        DurabilityState = DurabilityState,
    };

    public bool Equals(CarState? other) => other is not null && ExternalId == other.ExternalId
        && ReferenceEquals(CustomizationState, other.CustomizationState) && ReferenceEquals(UpgradesState, other.UpgradesState);

    public override bool Equals(object? obj) => Equals(obj as CarState);
    public override int GetHashCode() => ExternalId?.GetHashCode(StringComparison.Ordinal) ?? 0;
}
