using QVX.Cloud.Shared.Orvane;
using QVX.Serialization;
using Server.Data.Orvane;

namespace QVX.Cloud.Shared.Calls.Orvane;

[Record]
public sealed record GetShopCall(string? ShopName) : ICall<GetShopCallResult>;

/// <summary>Asks for the deals of the day.</summary>
[Record]
public sealed record GetDailyShopCall(string? ShopName) : ICall<GetShopCallResult>;

/// <summary>Replaces the deals of the day early, for a price.</summary>
/// <param name="Price">The highest price to charge: the one shown. It may change on the way, if a new day begins. Null accepts any price.</param>
[Record]
public sealed record RefreshDailyShopCall(string? ShopName, decimal? Price = null) : ICall<GetShopCallResult>, INonIdempotentCall;

[Record]
public sealed record GetShopCallResult(OrvaneShopState? Shop, bool IsError);

[Record]
public sealed record GetShopBundleByIdCall(string? BundleId) : ICall<GetShopBundleByIdResponse>;

/// <param name="ExternalBundleId">The game's own id.</param>
[Record]
public sealed record GetShopBundleByExternalIdCall(string? ExternalBundleId) : ICall<GetShopBundleByIdResponse>;

[Record]
public sealed record GetShopDropTableByIdCall(string? DropTableId) : ICall<GetShopDropTableByIdResponse>;

[Record]
public sealed record CreateShopOrderCall(OrvaneShopOrder? ShopOrder) : ICall<FinalizeOrderResult>, INonIdempotentCall;
