using QVX.Serialization;

namespace QVX.Cloud.Shared.Workshop;

[Record]
public enum WorkshopType
{
    UserWorkshop = 0,
    ClubWorkshop = 1,
}

/// <summary>A workshop for cars, either the player's own or that of a club.</summary>
[Record]
public sealed class Workshop(UserWorkshopDetail? detail, List<WorkshopSlot> carSlots, List<NftWorkshopSlot> nftSlots)
{
    public List<WorkshopSlot> CarSlots { get; private set; } = carSlots;
    public List<NftWorkshopSlot> NftSlots { get; set; } = nftSlots;
    public UserWorkshopDetail? Detail { get; } = detail;

    public void RefreshSlots(List<WorkshopSlot> carSlots) => CarSlots = carSlots;
}

/// <param name="MaxUpgradeLevel">The highest upgrade step that the workshop installs.</param>
[Record]
public sealed record UserWorkshopDetail(int MaxUpgradeLevel);

/// <inheritdoc cref="UserWorkshopDetail"/>
[Record]
public sealed record ClubWorkshopDetail(int MaxUpgradeLevel);

/// <summary>A workshop's factors on the time and the cost of a job.</summary>
[Record]
public sealed record Modifiers(float TimeModifier, float CostModifier)
{
    public Modifiers() : this(1, 1) { }
}
