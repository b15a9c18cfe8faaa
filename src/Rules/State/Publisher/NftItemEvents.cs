using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Aggregate.Events.Nft;

[Record]
public enum NftItemType
{
    Car = 0,
    Workshop = 1,
}

/// <summary>Something happened on the marketplace to a token of the player.</summary>
/// <param name="ItemId">For a car, its object id.</param>
[Record]
public abstract record NftItemStatusChangedEvent(string ItemId, NftItemType Type) : IAggregateEvent<GameAggregate>;

public sealed record NftItemBought(string ItemId, NftItemType Type) : NftItemStatusChangedEvent(ItemId, Type);

public sealed record NftItemSold(string ItemId, NftItemType Type) : NftItemStatusChangedEvent(ItemId, Type);

public sealed record NftItemListedOnMarket(string ItemId, NftItemType Type) : NftItemStatusChangedEvent(ItemId, Type);

public sealed record NftItemRemovedFromMarket(string ItemId, NftItemType Type) : NftItemStatusChangedEvent(ItemId, Type);
