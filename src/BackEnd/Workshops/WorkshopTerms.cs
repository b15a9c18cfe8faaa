using QVX.Cloud.Shared.Workshop;

namespace QVX.BackEnd;

/// <summary>A workshop's highest upgrade level, and its modifiers of time and price.</summary>
internal sealed record WorkshopTerms(int MaxUpgradeLevel, TimeSpan DefaultCustomizeTime, Func<WorkshopSlotType, Modifiers> GetModifiers);
