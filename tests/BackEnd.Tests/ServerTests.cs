using System.Net;
using System.Runtime.Serialization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Calls.Auth;
using QVX.Cloud.Shared.Remote.Serializer;
using QVX.Net;
using QVX.SerializationData.Calls;
using QVX.SerializationData.Items;
using QVX.Tools;
using Server.Remote.Calls.YK.Services;

namespace QVX.Tests;

/// <summary>Several players on a server, which to them is a separate process.</summary>
public sealed class ServerTests : IDisposable
{
    private static readonly ItemAmount Stake = new(TestBackEnd.Rules.GetItem("soft"), 200);

    private readonly string _folder = Directory.CreateTempSubdirectory("city").FullName;
    private readonly FastTime _time = new();
    private readonly NetEnvironment _races;
    private readonly ServerOptions _options;
    private readonly CityServer _server;

    public ServerTests()
    {
        _races = new NetEnvironment { Clock = _time };
        _options = ServerOptions.Read(["--port", $"{FreePort.Find()}", "--data", _folder], out _)!;
        _server = CityServer.Open(_options, _races);
    }

    public void Dispose()
    {
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public async Task TwoPlayersMeetInAClubAndRaceForStakes()
    {
        using var ann = await Arrive();
        using var ben = await Arrive();

        Assert.NotNull((await ann.Ask.CreateClub(ann.Id, new ClubDetails { Name = "Night Owls", Tag = "OWLS", Icon = "emblem_01_cat" })).ClubDetails);
        Assert.Equal(2, (await ben.Ask.JoinClub(ben.Id, "OWLS")).ClubDetails!.MembersCount);
        await ann.Ask.SendMessage(ann.Id, "OWLS", "Tonight?", default);
        await Waiting.Until(() => ben.ReceivedMessages.Any(message => message.Contains("Tonight?")));

        var started = await Meet(ann, ben);
        var (first, second) = started.StakesPod!.PlayerIdTurn == ann.Id ? (ann, ben) : (ben, ann);
        foreach (var player in new[] { first, second })
            Assert.True(await player.Do(new PvpMakeStakeCommand(started.MatchId!, player.Id, Stake), PvpAggregate.GetAddress(started.MatchId!)));

        ann.BeginRace(await ann.WaitForEvent<PvpServerStartedEvent>(), throttle: .6f, shiftEvery: 100, _races);
        ben.BeginRace(await ben.WaitForEvent<PvpServerStartedEvent>(), throttle: .5f, shiftEvery: 170, _races);
        await Waiting.Until(() =>
        {
            foreach (var player in new[] { ann, ben }) player.Race!.Poll();
            if (ann.IsRacing && ben.IsRacing) _time.Hurry();
            return ann.Race!.RaceIsFinished && ben.Race!.RaceIsFinished;
        });

        var (toAnn, toBen) = (await HearResult(ann), await HearResult(ben));
        Assert.Contains(toAnn.Winner, new[] { ann.Id, ben.Id });
        Assert.Equal(toAnn.Winner, toBen.Winner);
        Assert.Equal(toAnn.PlayerDetails!.Select(player => player.RaceTime), toBen.PlayerDetails!.Select(player => player.RaceTime));
    }

    /// <summary>Clients by others send no secret, use the same function names as in the cloud, and only read payloads.</summary>
    [Fact]
    public async Task AClientThatOnlyKnowsTheProtocolIsServed()
    {
        var wire = RemoteProtocol.CreateRemoteSerializer();
        using var http = new HttpClient { BaseAddress = _options.Address };
        using var ann = await ServerPlayer.SignIn(_options.Address);
        var secret = Guid.NewGuid().ToString();

        var id = (await Ask(new GetPlayerIdCall(secret), secret)).PlayerId!;
        Assert.Equal("", (await Ask(new GetVersionCall(), id)).Version);
        Assert.NotEqual(default, (await Ask(new GetServerTimeCall(), null)).ServerTimeUtc);
        await Assert.ThrowsAsync<SerializationException>(() => Ask(new LeaveChatCall { PlayerId = ann.Id }, id)); // a refusal must not look like a success
        await Assert.ThrowsAsync<SerializationException>(() => Ask(new GetVersionCall(), ann.Id));
        await Assert.ThrowsAsync<HttpRequestException>(() => Ask(new GetVersionCall(), id, "text/plain")); // a page in a browser can send that

        async Task<TResult> Ask<TResult>(ICall<TResult> call, string? playerId, string type = "application/json")
        {
            var request = new { FunctionName = "function:qvx-dev-1-0-0", Payload = wire.SerializeAsArray<object>(call), LambdaContext = JsonConvert.SerializeObject(new { custom = playerId is null ? null : new { PlayerId = playerId } }) };
            using var response = await http.PostAsync("lambda", new StringContent(JsonConvert.SerializeObject(request), Encoding.UTF8, type));
            var payload = (byte[])JObject.Parse(await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync())["Payload"]!;
            return wire.Deserialize<TResult>(new MemoryStream(payload))!;
        }
    }

    [Fact]
    public async Task PlayersOnlyReceiveTheirOwnEvents()
    {
        using var ann = await ServerPlayer.SignIn(_options.Address);
        using var thief = await ServerPlayer.SignIn(_options.Address);

        foreach (var queue in new[] { ann.Id, "chat-" + ann.Id, "city", "" })
            Assert.Equal(HttpStatusCode.Forbidden, (await Assert.ThrowsAsync<HttpRequestException>(() => thief.OpenQueue(queue).Receive())).StatusCode);
    }

    [Theory]
    [InlineData("", "127.0.0.1", false)]
    [InlineData("--address 10.0.0.7", "10.0.0.7", true)]
    [InlineData("--address 0.0.0.0", null, false)]
    [InlineData("--address", null, false)]
    [InlineData("--port 70000", null, false)]
    [InlineData("--accounts --address 10.0.0.7", null, false)]
    public void OnlyThisMachineNeedsNoSecretPath(string arguments, string? host, bool isSecret)
    {
        var options = ServerOptions.Read(arguments.Split(' ', StringSplitOptions.RemoveEmptyEntries), out var mistake);

        Assert.Equal(host, options?.Address.Host);
        Assert.Equal(host is null, mistake.Length > 0);
        Assert.Equal(isSecret, options?.Address.AbsolutePath.Length > 32);
    }

    /// <summary>Signs in a player who has progressed as if after weeks.</summary>
    private async Task<ServerPlayer> Arrive()
    {
        var player = await ServerPlayer.SignIn(_options.Address);
        _server.Core.RunForPlayer(player.Id, new CallContext(), request =>
        {
            request.Game.GrantedUnlocks.AddRange(["duels", "stakes"]);
            request.Game.PlayerState.CampaignProgress.LatestPassedRace = new(1, 4, 5);
            foreach (var item in new[] { "soft", "hard" })
                request.Game.Inventory.AddItem(new ItemAmount(request.Game.GameBalance.GetItem(item), 10_000), Cloud.Shared.Game.Items.ItemSourceType.Admin, "test");
            request.Save();
            return true;
        });
        return player;
    }

    /// <summary>
    /// Makes both search for a duel for stakes. Their cars differ, because on a busy machine their inputs may arrive too late, and two
    /// equal cars that drive themselves finish at the same time, so that nobody wins.
    /// </summary>
    private static async Task<PvpInitializedEvent> Meet(params ServerPlayer[] players)
    {
        foreach (var (player, car) in players.Zip(["offer_kettra_boxen", "offer_pomlo_tik"]))
            await player.Ask.StartMatchMaking(new PlayerRaceDetails(player.Id, await player.BuyCar(car)), "stakes", false);
        PvpInitializedEvent match = null!;
        foreach (var player in players)
        {
            match = await player.WaitForEvent<PvpInitializedEvent>(match => match.Success);
            var rival = match.MatchedPlayerIds!.First(other => other.PlayerId != player.Id);
            await player.Ask.FetchCarState(rival.PlayerId!, rival.CarId!);
        }
        return match;
    }

    private static async Task<RaceResult> HearResult(ServerPlayer player) =>
        ((InboxRaceEndCommand)(await player.WaitForEvent<GameCommandExecutedEvent>(evt => evt.CommandExecuted is InboxRaceEndCommand)).CommandExecuted!).RaceDetails.RaceResult!;
}
