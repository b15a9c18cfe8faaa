using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>Everything that a player has done to a car. <see cref="Initialize"/> binds it to its record first.</summary>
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

    /// <summary>The car is a token on the blockchain.</summary>
    [JsonProperty] public bool IsTokenized { get; set; } = isTokenized;

    [JsonProperty] public string? Edition { get; set; } = edition;

    /// <summary>Listed for sale, and not to be driven.</summary>
    [JsonProperty] public bool IsLocked { get; private set; }

    [JsonProperty] public string? ThumbnailIconFileName { get; set; }

    /// <summary>The look has changed since the picture was taken.</summary>
    public bool ThumbnailIconFileNameChanged { get; set; }

    /// <summary>Of the last test drive; gone when the game ends.</summary>
    public RaceStatsState RaceStatsState { get; } = new();

    /// <summary>The id of this one car; empty for one that nobody has.</summary>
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

    /// <summary>For a car that was stored when a clock was ahead: what had ended by then does not begin again.</summary>
    public void ForgetJobsBefore(DateTime time)
    {
        UpgradesState.ForgetInstallationBefore(time);
        DurabilityState.ForgetMaintenanceBefore(time);
        CustomizationState.ForgetInstallationBefore(time);
    }

    public CarTuningState? GetTuningState(Type type) => _tuningStates.Find(tuning => tuning.GetType() == type);
    public T? GetTuningState<T>() where T : CarTuningState => (T?)GetTuningState(typeof(T));

    public void Lock(bool value) => IsLocked = value;

    /// <summary>For screens that try out looks: it has a look of its own, and the upgrades and the wear of this car.</summary>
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
