/*
 * Plays the back end inside the game's own process, being link, function invoker and message queue
 * in one object. Invoke turns the payload back into a call object, Answer picks a result by the
 * call's type, and the result is serialized again for the caller. Club, missions, shop and
 * workshops hold the made-up data and share one DemoPlayer, so what an order changes in the
 * player's context is there for later calls.
 */
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Remote.Serializer;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Calls.Missions;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data.Club.Call;
using QVX.Cloud.Shared.Workshop.Call;
using Server.Remote.Calls;
using Server.Remote.Calls.YK.Services;

namespace QVX;

/// <summary>Answers at once what the game asks about the made-up player.</summary>
internal sealed class DemoBackEnd(DemoPlayer player) : IBackEndLink, IFunctionInvoker, IMessageQueue
{
    private readonly IMethodSerializer _wire = RemoteProtocol.CreateRemoteSerializer();
    /// <summary>
    /// The club, like the shop below, reads the player's context while it is constructed, so that
    /// context must be ready before this object is made.
    /// </summary>
    private readonly DemoClub _club = new(player);
    private readonly DemoMissions _missions = new(player);
    private readonly DemoShop _shop = new(player);
    private readonly DemoWorkshops _workshops = new(player);

    public Version AppVersion { get; } = new(1, 0);
    public IReadOnlyList<string> RaceServerRegions => ["local"];
    public IFunctionInvoker Functions => this;
    public IMessageQueue OpenQueue(string name) => this;

    public Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        // Deserializing as object leaves the choice of type to the payload, and Answer depends on
        // that type. All this runs synchronously, so a call without an answer throws from Invoke
        // itself and not through the returned task.
        var answer = Answer(_wire.Deserialize<object>(new MemoryStream(payload.ToArray()))!);
        return Task.FromResult(new FunctionAnswer(_wire.SerializeAsArray(answer)));
    }

    /// <summary>Nothing ever comes.</summary>
    public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
    {
        // Ends only by cancellation, which throws, so the empty list below is never returned; with
        // the default token the wait has no end.
        await Task.Delay(Timeout.Infinite, cancellation);
        return [];
    }

    public Task Delete(QueuedMessage message) => Task.CompletedTask;

    /// <summary>
    /// The first matching arm wins: a GetShopCall for DemoShop.Dealer gets the cars, and one for
    /// another shop gets the offers. A CreateShopOrderCall whose order is null matches no arm of
    /// its own and ends in the exception.
    /// </summary>
    private object Answer(object call) => call switch
    {
        FetchUserWorkshopCall => new FetchUserWorkshopCallResult(_workshops.Own),
        FetchClubWorkshopCall => new FetchClubWorkshopCallResult(_workshops.Club),
        StartCarUpgradeCall start => _workshops.Start(start),
        StartCarCustomizeCall start => _workshops.Start(start),
        StartCarMaintenanceCall start => _workshops.Start(start),
        TimersSkipCall skip => _workshops.Skip(skip),

        FetchPlayerMissionsCall => _missions.Answer(),

        GetShopCall { ShopName: DemoShop.Dealer } => new GetShopCallResult(_shop.CarDealer, false),
        GetShopCall or GetDailyShopCall or RefreshDailyShopCall => new GetShopCallResult(_shop.Offers, false),
        CreateShopOrderCall { ShopOrder: { } order } => _shop.Order(order),
        GetOrvaneItemsMetadataCall => new GetOrvaneItemsMetadataCallResult(_shop.Catalogue),
        GetPlayerInventoryCall => new GetPlayerInventoryCallResult(_shop.Tokens),
        GetShopBundleByIdCall or GetShopBundleByExternalIdCall => _shop.Bundle,
        GetShopDropTableByIdCall => _shop.DropTable,

        FetchPlayerClubCall => new FetchPlayerClubCallResult(_club.Details, _club.Own),
        FetchClubMembersCall => new FetchClubMembersCallResult(_club.Members),
        FetchRecommendedClubsCall => new FetchRecommendedClubsCallResult(_club.Others),
        SearchClubCall => new SearchClubCallResult(_club.Others),
        GetPlayersCacheableDataCall names => _club.GetNames(names.PlayersIds),
        GetChatMessagesCall => new GetChatMessagesCallResult { Messages = _club.Messages },
        JoinChatCall or LeaveChatCall or SendMessageToChatCall => new EmptyCallResult(),
        ConnectYkServicesCall => new ConnectYkServicesCallResult { QueueUrl = "" },

        _ => throw new NotSupportedException($"Nobody has made up an answer to {call.GetType().Name}."),
    };
}
