using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>An offer as one player can buy it now, with the price and gifts scaled for that player.</summary>
/// <param name="EntityId">Identifies the offer in an order.</param>
internal sealed record OfferOnSale(string EntityId, ShopItemType Type, ItemAmount Price, Gift[] Gives)
{
    /// <summary>The car that is sold instead of gifts.</summary>
    public CarBalance? Car { get; init; }

    /// <summary>Null for a car.</summary>
    public ShopOffer? Offer { get; init; }

    /// <summary>Whether it is a daily deal, which counts as bought only until the next day.</summary>
    public bool IsDaily { get; init; }

    public int OriginalPrice { get; init; }

    /// <summary>How many the player may still buy.</summary>
    public int Left { get; init; }

    /// <summary>The key under which purchases are counted; null if they are not.</summary>
    public string? LimitKey => Offer is { Limit: > 0 } && !IsDaily ? Offer.Name : null;
}
