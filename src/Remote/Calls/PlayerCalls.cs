using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;
using QVX.SerializationData;

namespace QVX.Cloud.Shared.Remote.Calls
{
    [Record]
    public abstract record BaseCallData;

    /// <summary>Asks for the player's whole state.</summary>
    [Record]
    public sealed record FetchStateCall(string[]? BalanceUrls) : ICall<FetchStateCallResult>
    {
        public FetchStateCall() : this([]) { }
    }

    [Record]
    public sealed record FetchCarStateCall(string? CarObjectId) : ICall<FetchCarStateCallResult>;

    [Record]
    public sealed record FetchCarStateCallResult(CarStateObject? CarStateObject);

    public sealed record FetchItemsCall : BaseCallData, ICall<FetchItemsCallResult>;

    public sealed record FetchItemsCallResult(List<ItemType> ItemTypes) : BaseCallData
    {
        public FetchItemsCallResult() : this([]) { }
    }

    /// <summary>Asks for the stored pictures of a car.</summary>
    [Record]
    public sealed record GetAvailableCarIconsCall : ICall<GetAvailableCarIconsCallResult>
    {
        public string? CarObjectId { get; set; }
    }

    [Record]
    public sealed record GetAvailableCarIconsCallResult
    {
        public string[]? FileNames { get; set; }
    }

    public sealed record CommandBatchCallResult : BaseCallData;
}

namespace QVX.Cloud.Shared.Data
{
    [Record]
    public sealed record FetchStateCallResult(PlayerContextState? PlayerContextState, OrvanePlayerState? OrvanePlayerState);
}

namespace QVX.SerializationData
{
    /// <summary>A kind of token. All numbers describe the kind, not a single token.</summary>
    /// <param name="IssueTimeSpan">The time over which the supply is issued.</param>
    [Record(RecordModule.Data)]
    public sealed record ItemType(
        string? Id, string? Category, int MaxSupply, int IssueTimeSpan, bool Burnable, bool Sellable, bool Transferable, string? LicenseLink,
        string? ImageUrl, string? Desc, double Price, string? Name, int TotalSupply)
    {
        public ItemType() : this(null, null, 0, 0, false, false, false, null, null, null, 0, null, 0) { }
    }
}

namespace QVX.SerializationData.Calls
{
    /// <summary>Asks for the version of the game that the player has last played.</summary>
    [Record(RecordModule.Data)]
    public sealed record GetVersionCall : ICall<GetVersionCallResult>;

    [Record(RecordModule.Data)]
    public sealed record GetVersionCallResult(string? Version);
}

namespace Server.Remote.Calls
{
    [Record]
    public sealed record EmptyCallResult;

    /// <summary>Asks for an access token to the storage of the cars' pictures.</summary>
    [Record]
    public sealed record GetGcpAccessTokenCall : ICall<GetGcpAccessTokenCallResult>;

    /// <summary>Not a C# record: its text form must not reveal the token.</summary>
    [Record]
    public sealed class GetGcpAccessTokenCallResult
    {
        public string? GcpAccessToken { get; set; }
    }

    /// <summary>Stores the picture of a car, in back ends without cloud storage. Without an image, deletes the picture of that name.</summary>
    [Record]
    public sealed record StoreCarImageCall(string? FileName, byte[]? Image) : ICall<EmptyCallResult>;

    /// <summary>Asks for data of other players that may be cached.</summary>
    [Record]
    public sealed record GetPlayersCacheableDataCall : ICall<GetPlayersCacheableDataCallResult>
    {
        public string[]? PlayersIds { get; set; }
    }

    [Record]
    public sealed record GetPlayersCacheableDataCallResult
    {
        public List<PlayerCacheableData> PlayersData { get; set; } = [];
    }
}
