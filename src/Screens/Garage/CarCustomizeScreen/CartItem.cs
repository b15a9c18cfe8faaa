using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

/// <summary>A line of the basket.</summary>
/// <param name="CustomizationVariant">By which its price is found; null for something that is taken off, for nothing.</param>
/// <param name="NameId">A key.</param>
public readonly record struct CartItem(CustomizationPart CustomizationPart, string? CustomizationVariant, string NameId);
