using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Aggregate.Events.Nft;

[Record]
public enum NftItemType
{
    Car = 0,
    Workshop = 1,
}

/// <summary>The status of one of the player's tokens has changed on the marketplace.</summary>
/// <param name="ItemId">For a car, its object id.</param>
[Record]
public abstract record NftItemStatusChangedEvent(string ItemId, NftItemType Type) : IAggregateEvent<GameAggregate>;

public sealed record NftItemBought(string ItemId, NftItemType Type) : NftItemStatusChangedEvent(ItemId, Type);

public sealed record NftItemSold(string ItemId, NftItemType Type) : NftItemStatusChangedEvent(ItemId, Type);

public sealed record NftItemListedOnMarket(string ItemId, NftItemType Type) : NftItemStatusChangedEvent(ItemId, Type);

public sealed record NftItemRemovedFromMarket(string ItemId, NftItemType Type) : NftItemStatusChangedEvent(ItemId, Type);
