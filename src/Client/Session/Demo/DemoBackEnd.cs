using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Remote.Serializer;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Calls.Missions;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Data.Club.Call;
using QVX.Cloud.Shared.Workshop.Call;
using Server.Remote.Calls;
using Server.Remote.Calls.YK.Services;
using Vantra;

namespace QVX;

/// <summary>Answers calls about the demo player itself, and passes all others to the <see cref="DemoCity"/>.</summary>
internal sealed class DemoBackEnd(DemoPlayer player, DemoCity city) : IBackEndLink, IFunctionInvoker, IMessageQueue
{
    private readonly IMethodSerializer _wire = RemoteProtocol.CreateRemoteSerializer();
    private readonly DemoClub _club = new(player);
    private readonly DemoMissions _missions = new(player);
    private readonly DemoShop _shop = new(player, city);
    private readonly DemoWorkshops _workshops = new(player);

    public Version AppVersion { get; } = new(1, 0);
    public IReadOnlyList<string> RaceServerRegions => ["local"];
    public Uri? SignInPage => player.HasPublisher ? new(OrvaneIdentityAuth.OAuthUrl) : null;
    public IFunctionInvoker Functions => this;
    public IMessageQueue OpenQueue(string name) => this;

    public async Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        for (var frame = 0; frame < DemoPlayer.FramesPerCall; frame++) await Frame.Next(cancellation);
        var call = _wire.Deserialize<object>(new MemoryStream(payload.ToArray()))!;
        return Answer(call) is { } answer ? new(_wire.SerializeAsArray(answer)) : city.Call(call);
    }

    /// <summary>Waits forever: there are no events.</summary>
    public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
    {
        await Task.Delay(Timeout.Infinite, cancellation);
        return [];
    }

    public Task Delete(QueuedMessage message) => Task.CompletedTask;

    private object? Answer(object call) => call switch
    {
        FetchUserWorkshopCall => new FetchUserWorkshopCallResult(_workshops.Own),
        FetchClubWorkshopCall => new FetchClubWorkshopCallResult(_workshops.Club),
        StartCarUpgradeCall start => _workshops.Start(start),
        StartCarCustomizeCall start => _workshops.Start(start),
        StartCarMaintenanceCall start => _workshops.Start(start),
        TimersSkipCall skip => _workshops.Skip(skip),

        FetchPlayerMissionsCall => _missions.Answer(),

        CreateShopOrderCall { ShopOrder: { } order } => _shop.Order(order),
        GetPlayerInventoryCall => new GetPlayerInventoryCallResult(_shop.Tokens),

        FetchPlayerClubCall => new FetchPlayerClubCallResult(_club.Details, _club.Own),
        LeaveClubCall => new LeaveClubCallResult(true, new(player.Game.PlayerId, ClubRole.None) { LeaveAt = player.Now }),
        FetchClubMembersCall { ClubId: DemoClub.Tag } => new FetchClubMembersCallResult(_club.Members),
        GetPlayersCacheableDataCall names when _club.GetNames(names.PlayersIds) is { PlayersData.Count: > 0 } known => known,
        GetChatMessagesCall => new GetChatMessagesCallResult { Messages = _club.Messages },
        JoinChatCall or LeaveChatCall or SendMessageToChatCall => new EmptyCallResult(),
        ConnectYkServicesCall => new ConnectYkServicesCallResult { QueueUrl = "" },

        _ => null, // answered by the city
    };
}
