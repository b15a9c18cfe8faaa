using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Workshop;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using YK.Auth.Core;

namespace QVX.Tests;

public sealed class OperationTests
{
    private static readonly DateTime Noon = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
    private static readonly UserIdentifier Google = new() { ProviderType = AuthProviderType.Google, Identifier = "g", AuthData = "proof" };

    /// <summary>A call; then the expected function, the player id that it is sent for, and the record with its members.</summary>
    public static TheoryData<Func<IMethodExecutor, Task>, string> Operations => new()
    {
        { x => x.FetchItems(), "server '' QVX.Cloud.Shared.Remote.Calls.FetchItemsCall" },
        { x => x.FetchState("p", ["a", "b"]), "server 'p' QVX.Cloud.Shared.Remote.Calls.FetchStateCall {BalanceUrls:[a,b]}" },
        { x => x.FetchCarState("p", "car"), "server 'p' QVX.Cloud.Shared.Remote.Calls.FetchCarStateCall {CarObjectId:car}" },
        { x => x.GetRaceDetails("key"), "server '' QVX.Cloud.Shared.Calls.Race.GetRacePlayerDetailsCall {RaceServerToken:key}" },
        { x => x.GetPlayerId("internal"), "server 'internal' QVX.Cloud.Shared.Remote.Calls.Auth.GetPlayerIdCall {PlayerInternalId:internal}" },
        { x => x.StartMatchMaking(new("p", "car"), "stakes", true),
            "server 'p' QVX.Cloud.Shared.Remote.Calls.StartMatchMakingCall {PlayerDetails:{PlayerId:p,CarObjectId:car},MatchMakingMode:stakes,IsBotRace:true}" },
        { x => x.StopMatchMaking("p"), "server 'p' QVX.Cloud.Shared.Remote.Calls.StopMatchMakingCall" },
        { x => x.GetLeaderboard("p", "board", 3),
            "server 'p' QVX.Cloud.Shared.Remote.Calls.GetLeaderboardCall {LeaderboardName:board,SeasonNumber:3}" },
        { x => x.GetLeaderboardNextSeasonSchedule("p"), "server 'p' QVX.Cloud.Shared.Calls.GetLeaderboardNextSeasonStartCall" },
        { x => x.GetLeaderboardCurrentRank("p", "board", 3),
            "server 'p' QVX.Cloud.Shared.Remote.Calls.GetLeaderboardRankCall {LeaderboardName:board,SeasonNumber:3}" },
        { x => x.GetLeaderboardReward("p", "board"), "server 'p' QVX.Cloud.Shared.Remote.Calls.GetLeaderboardRewardsCall {LeaderboardName:board}" },
        { x => x.StartLocalRace(new("", "mode", RaceType.Local, RaceMode.Trial, [new("p", "car")], null)),
            "server 'p' QVX.Cloud.Shared.Remote.Calls.StartLocalRaceCall {RaceDetails:{RaceBalanceName:mode,Players:[{PlayerId:p,CarObjectId:car}]}}" },
        { x => x.Ask("p", new BeginLocalRaceCall("race")), "server 'p' QVX.Cloud.Shared.Remote.Calls.BeginLocalRaceCall {RaceId:race}" },
        { x => x.ApplyLocalRaceResult(new("race", "p", [new("p", 9.5f, 0, "GOOD", 0, [], "car")])),
            "server 'p' QVX.Cloud.Shared.Remote.Calls.ApplyLocalRaceResultCall {RaceResult:{RaceId:race,Winner:p,PlayerDetails:[{PlayerId:p,RaceTime:9.5,StartZone:GOOD,CarId:car}]}}" },
        { x => x.Auth("internal", Google),
            "auth 'internal' QVX.Cloud.Shared.Remote.Calls.AuthCall {PlatformUser:{ProviderType:5,Identifier:g,AuthData:proof}}" },
        { x => x.ForgetSocial(Google),
            "auth '' QVX.SerializationData.Calls.ForgetSocialCall (data) {PlatformUser:{ProviderType:5,Identifier:g,AuthData:proof}}" },
        { x => x.GetVersion("p"), "server 'p' QVX.SerializationData.Calls.GetVersionCall (data)" },
        { x => x.SyncOrvaneAccount("p"), "server 'p' QVX.Cloud.Shared.Calls.Orvane.SyncOrvaneAccountCall" },
        { x => x.VerifyOrvaneAccount("p", "p@example.org"),
            "server 'p' QVX.Cloud.Shared.Calls.Orvane.VerifyOrvaneAccountCall {Email:p@example.org}" },
        { x => x.CodeChallengeOrvaneAccount("p"), "server 'p' QVX.Cloud.Shared.Calls.Orvane.CodeChallengeOrvaneAccountCall" },
        { x => x.VerifyCodeAuthOrvaneAccount("p", "code"),
            "server 'p' QVX.Cloud.Shared.Calls.Orvane.VerifyCodeAuthOrvaneAccountCall {AuthCode:code}" },
        { x => x.LogoutOrvaneAccount("p"), "server 'p' QVX.Cloud.Shared.Calls.Orvane.LogoutOrvaneAccountCall" },
        { x => x.GetOrvaneItemsMetadata("p"), "server 'p' QVX.Cloud.Shared.Calls.Orvane.GetOrvaneItemsMetadataCall" },
        { x => x.ConnectToYkServices("p"), "services 'p' Server.Remote.Calls.YK.Services.ConnectYkServicesCall {ClientId:p}" },
        { x => x.SendMessage("p", "room", "hello", Noon),
            "services 'p' Server.Remote.Calls.YK.Services.SendMessageToChatCall {PlayerId:p,ChatRoomId:room,MessageText:hello,SentAt:639134928000000000}" },
        { x => x.JoinChat("p", "room"), "services 'p' Server.Remote.Calls.YK.Services.JoinChatCall {PlayerId:p,ChatRoomId:room}" },
        { x => x.LeaveChat("p", "room"), "services 'p' Server.Remote.Calls.YK.Services.LeaveChatCall {PlayerId:p,ChatRoomId:room}" },
        { x => x.GetChatMessages("p", "room"), "services 'p' Server.Remote.Calls.YK.Services.GetChatMessagesCall {ChatRoomId:room}" },
        { x => x.DeleteChat("p", "room"), "services 'p' Server.Remote.Calls.YK.Services.DeleteChatCall {ChatRoomId:room}" },
        { x => x.GetPlayersCacheableData("p", ["a", "b"]), "server 'p' Server.Remote.Calls.GetPlayersCacheableDataCall {PlayersIds:[a,b]}" },
        { x => x.GetPlayerInventory("p"), "server 'p' QVX.Cloud.Shared.Calls.Orvane.GetPlayerInventoryCall" },
        { x => x.GetShop("p", "shop"), "server 'p' QVX.Cloud.Shared.Calls.Orvane.GetShopCall {ShopName:shop}" },
        { x => x.GetDailyDealsShop("p", "shop"), "server 'p' QVX.Cloud.Shared.Calls.Orvane.GetDailyShopCall {ShopName:shop}" },
        { x => x.RefreshDailyDealsShop("p", "shop"), "server 'p' QVX.Cloud.Shared.Calls.Orvane.RefreshDailyShopCall {ShopName:shop}" },
        { x => x.CreateShopOrder("p", Order()),
            "server 'p' QVX.Cloud.Shared.Calls.Orvane.CreateShopOrderCall {ShopOrder:{items:[{shopItemId:offer,quantity:1}],bundles:[{shopBundleId:box,quantity:2}],shopName:shop,playerId:buyer}}" },
        { x => x.GetServerTimeUtc(), "server '' QVX.Cloud.Shared.Calls.Orvane.GetServerTimeCall" },
        { x => x.GetShopBundleById("p", "bundle"), "server 'p' QVX.Cloud.Shared.Calls.Orvane.GetShopBundleByIdCall {BundleId:bundle}" },
        { x => x.GetShopBundleByExternalId("p", "bundle"),
            "server 'p' QVX.Cloud.Shared.Calls.Orvane.GetShopBundleByExternalIdCall {ExternalBundleId:bundle}" },
        { x => x.GetShopDropTableById("p", "table"), "server 'p' QVX.Cloud.Shared.Calls.Orvane.GetShopDropTableByIdCall {DropTableId:table}" },
        { x => x.FetchPlayerMissions("p"), "server 'p' QVX.Cloud.Shared.Calls.Missions.FetchPlayerMissionsCall" },
        { x => x.GetGcpAccessToken(), "server '' Server.Remote.Calls.GetGcpAccessTokenCall" },
        { x => x.GetAvailableCarIcons("p", "car"), "server '' QVX.Cloud.Shared.Remote.Calls.GetAvailableCarIconsCall {CarObjectId:car}" },
        { x => ((RemoteMethodExecutor)x).GetGetAvailableCarIcons("p", "car"), "server 'p' QVX.Cloud.Shared.Remote.Calls.GetAvailableCarIconsCall {CarObjectId:car}" },
        { x => x.ValidateRace("p", RaceMode.Trial, new() { PlayerCarAssetName = "asset" }),
            "server 'p' Server.Remote.Calls.RaceValidation.ValidateRaceCall {Details:{PlayerCarAssetName:asset}}" },

        { x => x.FetchPlayerClub("p"), "server 'p' QVX.Cloud.Shared.Data.Club.Call.FetchPlayerClubCall" },
        { x => x.FetchClubMembers("p", "TAG"), "server 'p' QVX.Cloud.Shared.Data.Club.Call.FetchClubMembersCall {ClubId:TAG}" },
        { x => x.FetchRecommendedClubs("p"), "server 'p' QVX.Cloud.Shared.Data.Club.Call.FetchRecommendedClubsCall" },
        { x => x.SearchClub("p", "name", "TAG"), "server 'p' QVX.Cloud.Shared.Data.Club.Call.SearchClubCall {ClubName:name,ClubTag:TAG}" },
        { x => x.CreateClub("p", new ClubDetails { Tag = "TAG" }),
            "server 'p' QVX.Cloud.Shared.Data.Club.Call.CreateClubCall {ClubDetails:{Tag:TAG}}" },
        { x => x.UpdateClub("p", new ClubDetails { Tag = "TAG" }),
            "server 'p' QVX.Cloud.Shared.Data.Club.Call.UpdateClubCall {ClubDetails:{Tag:TAG}}" },
        { x => x.JoinClub("p", "TAG"), "server 'p' QVX.Cloud.Shared.Data.Club.Call.JoinClubCall {ClubId:TAG}" },
        { x => x.LeaveClub("p"), "server 'p' QVX.Cloud.Shared.Data.Club.Call.LeaveClubCall" },
        { x => x.KickFromClub("kicked", "owner"), "server 'owner' QVX.Cloud.Shared.Data.Club.Call.KickFromClubCall {KickedPlayerId:kicked}" },

        { x => x.FetchClubWorkshop("p", "TAG"), "server 'p' QVX.Cloud.Shared.Workshop.Call.FetchClubWorkshopCall {ClubId:TAG}" },
        { x => x.FetchUserWorkshop("p"), "server 'p' QVX.Cloud.Shared.Workshop.Call.FetchUserWorkshopCall" },
        { x => x.StartCarUpgrade("p", "car", "engine", WorkshopType.ClubWorkshop),
            "server 'p' QVX.Cloud.Shared.Workshop.Call.StartCarUpgradeCall {CarObjectId:car,UpgradeId:engine,WorkshopType:1}" },
        { x => x.StartCarCustomize("p", "car", new Customize { PaintColor = "#FF0000FF" }, WorkshopType.ClubWorkshop),
            "server 'p' QVX.Cloud.Shared.Workshop.Call.StartCarCustomizeCall {CarObjectId:car,Customization:{PaintColor:#FF0000FF},WorkshopType:1}" },
        { x => x.StartCarMaintenance("p", "car", (MaintenanceType)1, WorkshopType.ClubWorkshop),
            "server 'p' QVX.Cloud.Shared.Workshop.Call.StartCarMaintenanceCall {CarObjectId:car,MaintenanceType:1,WorkshopType:1}" },
        { x => x.InstallNftWorkshop("p", "token", "kind"),
            "server 'p' QVX.Cloud.Shared.Calls.Orvane.InstallNftWorkshopCall {WorkshopId:token,ItemId:kind}" },
        { x => x.EraseNftWorkshop("p", "token", "owner"),
            "server 'p' QVX.Cloud.Shared.Calls.Orvane.EraseNftWorkshopCall {SlotHolderId:token,WorkshopOwnerId:owner}" },
        { x => x.SkipTimer("p", "car", DebugTimerType.Upgrade, WorkshopType.ClubWorkshop, "upgrade-1", Noon, 60),
            "server 'p' Server.Remote.Calls.TimersSkipCall {CarObjectId:car,TimerType:1,WorkshopType:1,SlotId:upgrade-1,HoldUntil:639134928000000000,Duration:60.0}" },
    };

    [Theory, MemberData(nameof(Operations))]
    public async Task EachCallIsSentToTheFunctionThatHandlesIt(Func<IMethodExecutor, Task> ask, string expected)
    {
        var functions = new TestFunctions();
        await ask(new RemoteMethodExecutor(new RemoteMethodProvider(functions.Connect())));

        var call = Assert.Single(functions.Calls);
        Assert.Equal(expected, $"{call.Function} '{call.Context.PlayerId}' {Describe(JObject.Parse(call.Payload))}".TrimEnd());
    }

    [Fact]
    public async Task ARaceWithMoreOrLessThanOnePlayerIsNotSent()
    {
        var functions = new TestFunctions();
        var executor = new RemoteMethodExecutor(new RemoteMethodProvider(functions.Connect()));
        foreach (var players in new List<PlayerRaceDetails>?[] { null, [], [null!], [new("p", "car"), new("q", "car")] })
            await Assert.ThrowsAsync<ArgumentException>(() => executor.StartLocalRace(new("", "", RaceType.Local, RaceMode.Trial, players, null)));
        await Assert.ThrowsAsync<ArgumentException>(() => executor.ApplyLocalRaceResult(new("race", "p", [])));

        Assert.Empty(functions.Calls);
    }

    /// <summary>Returns the type and its members. Members without a value are omitted.</summary>
    private static string Describe(JObject record)
    {
        var (type, module) = ((string)record["$type"]!).Split(", ") is [var name, var owner] ? (name, owner) : default;
        foreach (var member in record.Descendants().OfType<JProperty>().Reverse().ToArray())
            if (member.Name is "$id" or "$type" || IsNothing(member.Value)) member.Remove();
        return $"{type}{(module == RecordModule.Data ? " (data)" : "")} {(record.HasValues ? record.ToString(Formatting.None).Replace("\"", "") : "")}";
    }

    private static bool IsNothing(JToken value) => value is JContainer ? !value.HasValues : value.ToString() is "" or "0" or "False";

    private static OrvaneShopOrder Order()
    {
        var order = new OrvaneShopOrder { ShopName = "shop", OrvaneId = "buyer" };
        order.PlaceItemOrder("offer", 1);
        order.PlaceBundleOrder("box", 2);
        return order;
    }
}
