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

/// <summary>The next upgrade of a kind for one car: what it costs in a workshop, and whether it can go in there.</summary>
public sealed class UpgradeViewModel
{
    private readonly CarUpgradesState _upgrades;
    private readonly IWorkshopService _workshop;
    private readonly int _level;

    /// <param name="balance">Of the last step when all are in.</param>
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

    /// <summary>Its place among the steps of its kind, and how many those are: "3" and "/8".</summary>
    public string InstalledCount => $"{_level}";

    /// <inheritdoc cref="InstalledCount"/>
    public string TotalCount => $"/{_upgrades.GetSortedUpgrades(Type).Count}";

    /// <summary>What this workshop takes for it.</summary>
    public ItemArray Costs { get; }

    /// <summary>How long this workshop needs.</summary>
    public TimeSpan InstallDuration => TimeSpanExtensions.Multiply(Balance.InstallDuration, Modifiers.TimeModifier);

    public bool IsInstalled => _upgrades.IsInstalled(Balance);
    public bool IsInstalling => _upgrades.IsInstalling(Balance);

    /// <summary>Nothing else is going into the car.</summary>
    public bool CanInstall => !_upgrades.IsInstalling();
    public bool CanPurchase => !IsInstalled && Services.User.Inventory!.ContainsItemsArray(Costs);
    public bool HasFreeSlots => FreeBays > 0;
    public bool IsCurrentTierUpgradeAvailable => _workshop.MaxUpgradeLevel >= _level;
    public bool IsClubWorkshop => _workshop.WorkshopType == WorkshopType.ClubWorkshop;

    /// <summary>One press puts it in.</summary>
    public bool IsReady => GetState(isStarting: false) == UpgradePanelState.Ready && CanPurchase;

    public DateTime InstallationEnd => Services.GetTime() + _upgrades.RemainingTime;
    public int FreeBays => Slots.GetFreeSlotsCount(WorkshopSlotType.Upgrade, Services.GetTime());
    public int AllBays => Slots.GetTotalSlotsCount(WorkshopSlotType.Upgrade);

    /// <summary>When the first bay is free again; null in a workshop without any.</summary>
    public DateTime? NextFreeBay => AllBays == 0 ? null : Services.GetTime() + Slots.GetMinBusyTime(WorkshopSlotType.Upgrade, Services.GetTime());

    private IEnumerable<WorkshopSlot> Slots => _workshop.CarSlots ?? [];
    private Modifiers Modifiers => _workshop is ClubWorkshopService club ? club.GetModifiers(WorkshopSlotType.Upgrade) : ClubWorkshopService.DefaultModifiers;

    /// <param name="isStarting">The workshop was asked and has not answered.</param>
    public UpgradePanelState GetState(bool isStarting) =>
        IsInstalled ? UpgradePanelState.AllInstalled
        : IsInstalling ? UpgradePanelState.Installing
        : isStarting ? UpgradePanelState.Starting
        : !CanInstall ? UpgradePanelState.OtherInstalling
        : !IsCurrentTierUpgradeAvailable ? UpgradePanelState.OverLimit
        : !HasFreeSlots ? UpgradePanelState.NoFreeBay
        : UpgradePanelState.Ready;
}
