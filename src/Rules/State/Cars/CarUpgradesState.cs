using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>Starts the installation of an upgrade.</summary>
public interface ICarUpgradeCommand : ICommandProxy
{
    CarUpgradeBalance CarUpgradeBalance { get; }
}

/// <summary>
/// The upgrade steps of a car. The steps of a type are installed in order, and only one at a time
/// in the whole car. A step takes effect at the end of its installation.
/// </summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed partial class CarUpgradesState : IComparer<CarUpgradeBalance>
{
    /// <summary>In the order in which their installation started. One that is still being installed is the last.</summary>
    [JsonProperty] private List<string> _installedUpgrades = [];

    /// <summary>The step whose installation started last.</summary>
    [JsonProperty] private string? _installingUpgrade;

    /// <summary>When its installation ends, or has ended.</summary>
    [JsonProperty] private DateTime _timeUpdate;

    [JsonProperty] private TimeSpan _timeDuration;

    private readonly Dictionary<UpgradeType, List<CarUpgradeBalance>> _lookup = [];
    private string _carObjectId = "";
    private CarBalance _carBalance = null!;
    private UnitInitializer? _initializer;

    /// <summary>Raised with the id of the car's model, on the thread that changes the state.</summary>
    public static event Action<string, CarUpgradesState, CarUpgradeBalance>? InstallStarted;

    /// <inheritdoc cref="InstallStarted"/>
    public static event Action<string, CarUpgradesState, CarUpgradeBalance>? InstallCompleted;

    public CarUpgradeBalance? InstallingUpgrade => IsInstalling() ? LastUpgrade : null;

    /// <summary>The end of the last installation, even if it is over.</summary>
    public DateTime InstallationEnd => _timeUpdate;

    /// <summary>How long the last installation takes in its workshop.</summary>
    public TimeSpan InstallationDuration => _timeDuration;

    /// <summary>Negative if nothing is being installed.</summary>
    public TimeSpan RemainingTime => _timeUpdate - TimeManager.GetTime();

    private GameTimeManager? TimeManager => _initializer?.TimeManager;
    private bool RaisesEvents => _initializer is not { SuppressEvents: true };
    private CarUpgradeBalance? LastUpgrade => _carBalance.Upgrades.Find(upgrade => upgrade.Name == _installingUpgrade);

    public void Initialize(string carObjectId, CarBalance carBalance, UnitInitializer? initializer)
    {
        (_carObjectId, _carBalance, _initializer) = (carObjectId, carBalance, initializer);
        foreach (var type in Enum.GetValues<UpgradeType>()) _lookup[type] = [.. GetSortedUpgradesFor(type)];
        _timeUpdate = _timeUpdate.ClampFutureEnd(_timeDuration, TimeManager.GetTime());
        if (IsInstalling()) TimeManager?.AddTimer(this, _timeUpdate, Complete);
    }

    /// <inheritdoc cref="CarState.ForgetJobsBefore"/>
    public void ForgetInstallationBefore(DateTime time)
    {
        if (_timeUpdate <= time) _timeUpdate = default;
    }

    public IEnumerable<CarUpgradeBalance> GetSortedUpgradesFor(UpgradeType type) =>
        _carBalance.Upgrades.Where(upgrade => upgrade.Base.Type == type).Order(this);

    public IReadOnlyList<CarUpgradeBalance> GetSortedUpgrades(UpgradeType type) => _lookup.TryGetValue(type, out var upgrades) ? upgrades : [];

    public IEnumerable<CarUpgradeBalance> GetAllUpgrades() => Enum.GetValues<UpgradeType>().SelectMany(GetSortedUpgrades);

    public int Compare(CarUpgradeBalance? x, CarUpgradeBalance? y) =>
        x is null || y is null ? 0 : (x.Tier.Order, x.Order).CompareTo((y.Tier.Order, y.Order));

    /// <param name="includePending">Whether the step that is being installed counts, too.</param>
    public bool IsInstalled(CarUpgradeBalance upgrade, bool includePending = false) =>
        _installedUpgrades.Contains(upgrade.Name) && (includePending || !IsInstalling(upgrade));

    public bool IsInstalling() => _timeUpdate > TimeManager.GetTime();

    public bool IsInstalling(CarUpgradeBalance upgrade) => upgrade.Name == _installingUpgrade && IsInstalling();

    public int CountInstalled(UpgradeType type, bool includePending) =>
        GetSortedUpgrades(type).Count(upgrade => IsInstalled(upgrade, includePending));

    /// <summary>Returns the total value of all installed steps of a type.</summary>
    public float GetInstalledValueFor(UpgradeType type) => (float)_carBalance.Upgrades
        .Where(upgrade => upgrade.Base.Type == type && IsInstalled(upgrade))
        .Sum(upgrade => (double)upgrade.Value);

    public bool CanInstall(CarUpgradeBalance upgrade)
    {
        if (IsInstalled(upgrade) || IsInstalling()) return false;

        var steps = _lookup[upgrade.Base.Type];
        var place = steps.IndexOf(upgrade);
        return place <= 0 || IsInstalled(steps[place - 1]);
    }

    public void StartInstalling(ICarUpgradeCommand command, TimeSpan installDuration)
    {
        var upgrade = command.CarUpgradeBalance;
        _installingUpgrade = upgrade.Name;
        _timeDuration = installDuration;
        _timeUpdate = command.Command.IssueTime + installDuration;
        if (RaisesEvents) InstallStarted.TryInvoke(_carBalance.Id, this, upgrade);

        _installedUpgrades.Add(upgrade.Name);
        CompleteOrWait();
        command.Command.MarkDirty(_carObjectId);
    }

    /// <summary>Changes the end of the running installation.</summary>
    public void SkipInstallation(Command command, DateTime timeEnd)
    {
        var wasInstalling = IsInstalling();
        _timeUpdate = timeEnd;
        _timeDuration = timeEnd - command.IssueTime;
        if (wasInstalling) CompleteOrWait();
        command.MarkDirty(_carObjectId);
    }

    private void CompleteOrWait()
    {
        if (IsInstalling()) TimeManager?.AddTimer(this, _timeUpdate, Complete);
        else Complete();
    }

    /// <summary>Only raises the event. A step counts as installed as soon as its time has passed.</summary>
    private void Complete()
    {
        TimeManager?.ClearTimer(this);
        if (RaisesEvents && LastUpgrade is { } upgrade) InstallCompleted.TryInvoke(_carBalance.Id, this, upgrade);
    }
}
