using Balance.Assets;
using Q2X;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The next upgrade of a kind for a car: its price in a workshop, and whether it can be installed there.</summary>
public sealed class UpgradeViewModel
{
    private readonly CarUpgradesState _upgrades;
    private readonly IWorkshopService _workshop;
    private readonly int _level;

    /// <param name="balance">The last one of its kind if all are installed.</param>
    public UpgradeViewModel(CarStateObject car, IWorkshopService workshop, CarUpgradeBalance balance)
    {
        (_upgrades, _workshop, Balance) = (car.State.UpgradesState, workshop, balance);
        Costs = balance.InstallCost.Clone();
        Costs.Multiply(Modifiers.CostModifier);
        _level = _upgrades.CountInstalled(Type, includePending: false) + (IsInstalled ? 0 : 1);
    }

    public CarUpgradeBalance Balance { get; }
    public UpgradeType Type => Balance.Base.Type;
    public Sprite? Icon => Balance.Base.Icon.Load<Sprite>();
    public Color TierColor => Color.TryParse(Balance.Tier.Color, out var color) ? color : default;

    /// <summary>The number of this upgrade among those of its kind, such as "3".</summary>
    public string InstalledCount => $"{_level}";

    /// <summary>The number of upgrades of this kind, such as "/8".</summary>
    public string TotalCount => $"/{_upgrades.GetSortedUpgrades(Type).Count}";

    /// <summary>The price in this workshop.</summary>
    public ItemArray Costs { get; }

    /// <summary>The duration in this workshop.</summary>
    public TimeSpan InstallDuration => TimeSpanExtensions.Multiply(Balance.InstallDuration, Modifiers.TimeModifier);

    public bool IsInstalled => _upgrades.IsInstalled(Balance);
    public bool IsInstalling => _upgrades.IsInstalling(Balance);

    /// <summary>Whether no upgrade is being installed in the car.</summary>
    public bool CanInstall => !_upgrades.IsInstalling();
    public bool CanPurchase => !IsInstalled && Services.User.Inventory!.ContainsItemsArray(Costs);
    public bool HasFreeSlots => FreeBays > 0;
    public bool IsCurrentTierUpgradeAvailable => _workshop.MaxUpgradeLevel >= _level;
    public bool IsClubWorkshop => _workshop.WorkshopType == WorkshopType.ClubWorkshop;

    /// <summary>Whether the player can have it installed now.</summary>
    public bool IsReady => GetState(isStarting: false) == UpgradePanelState.Ready && CanPurchase;

    public DateTime InstallationEnd => Services.GetTime() + _upgrades.RemainingTime;

    /// <summary>The duration of the running installation in its workshop, which may be another one.</summary>
    public TimeSpan InstallationDuration => _upgrades.InstallationDuration;

    public int FreeBays => Slots.GetFreeSlotsCount(WorkshopSlotType.Upgrade, Services.GetTime());
    public int AllBays => Slots.GetTotalSlotsCount(WorkshopSlotType.Upgrade);

    /// <summary>When the first bay is free again; null in a workshop without any.</summary>
    public DateTime? NextFreeBay => AllBays == 0 ? null : Services.GetTime() + Slots.GetMinBusyTime(WorkshopSlotType.Upgrade, Services.GetTime());

    private IEnumerable<WorkshopSlot> Slots => _workshop.CarSlots ?? [];
    private Modifiers Modifiers => _workshop is ClubWorkshopService club ? club.GetModifiers(WorkshopSlotType.Upgrade) : ClubWorkshopService.DefaultModifiers;

    /// <param name="isStarting">Whether the workshop has not answered the order yet.</param>
    public UpgradePanelState GetState(bool isStarting) =>
        IsInstalled ? UpgradePanelState.AllInstalled
        : IsInstalling ? UpgradePanelState.Installing
        : isStarting ? UpgradePanelState.Starting
        : !CanInstall ? UpgradePanelState.OtherInstalling
        : !IsCurrentTierUpgradeAvailable ? UpgradePanelState.OverLimit
        : !HasFreeSlots ? UpgradePanelState.NoFreeBay
        : UpgradePanelState.Ready;
}
