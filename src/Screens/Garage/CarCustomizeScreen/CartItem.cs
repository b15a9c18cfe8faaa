using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

/// <summary>A line of the basket.</summary>
/// <param name="CustomizationVariant">The name that its price is found by; null for a part that is removed, which is free.</param>
/// <param name="NameId">Localization key.</param>
public readonly record struct CartItem(CustomizationPart CustomizationPart, string? CustomizationVariant, string NameId);
