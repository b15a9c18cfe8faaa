using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>An offer as it is open to one player now: prices and gifts are his.</summary>
/// <param name="EntityId">What an order names.</param>
internal sealed record OfferOnSale(string EntityId, ShopItemType Type, ItemAmount Price, Gift[] Gives)
{
    /// <summary>Instead of gifts.</summary>
    public CarBalance? Car { get; init; }

    /// <summary>Null for a car.</summary>
    public ShopOffer? Offer { get; init; }

    /// <summary>Of the day; it is remembered as bought until tomorrow.</summary>
    public bool IsDaily { get; init; }

    public int Was { get; init; }

    /// <summary>How many he may still buy.</summary>
    public int Left { get; init; }

    /// <summary>What purchases are counted under; null where nobody counts.</summary>
    public string? LimitKey => Offer is { Limit: > 0 } && !IsDaily ? Offer.Name : null;
}
