using QVX.Cloud.Shared.Workshop;

namespace QVX.BackEnd;

/// <summary>What a workshop does, and how fast and cheap.</summary>
internal sealed record WorkshopTerms(int MaxUpgradeLevel, TimeSpan DefaultCustomizeTime, Func<WorkshopSlotType, Modifiers> GetModifiers);
