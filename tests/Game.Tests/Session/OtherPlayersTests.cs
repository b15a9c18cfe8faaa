using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using Vantra;

namespace QVX.Tests.Session;

public class OtherPlayersTests
{
    [Fact]
    public void RequestedPlayersAreCached()
    {
        using var game = TestSession.With();
        var calls = 0;
        game.Link.OnCall = _ =>
        {
            calls++;
            return Fault.None;
        };
        var driver = TestContent.City.Drivers[0];
        for (var i = 0; i < 2; i++)
            Assert.Equal([driver.FullName], game.Run(Services.PlayersData.GetPlayersData(driver.Name, driver.Name, " ")).Values.Select(player => player.Name));
        Assert.Equal(1, calls);
        Assert.Equal("Unknown", game.Run(Services.PlayersData.GetPlayerData("nobody")).Name);
    }

    /// <summary>A player who links an account takes over its name.</summary>
    [Fact]
    public void ThePlayersOwnNameIsNeverOutdated()
    {
        using var game = TestSession.With();
        var id = Services.User.Game.PlayerId;
        game.Run(Services.PlayersData.GetPlayerData(id));
        game.Run(Services.User.Execute(new AdminChangeUserNameCommand("Nova", "")));
        Assert.Equal("Nova", game.Run(Services.PlayersData.GetPlayerData(id)).Name);
    }

    [Fact]
    public void AnOpponentIsFoundAndTheDuelIsFollowed()
    {
        using var game = TestSession.With(cars: ["kettra_boxen"], soft: 5000);
        var (server, player) = (Services.Server, Services.User.Game);
        var refused = game.Run(server.StartMatching(player.PlayerId, player.CurrentCar!.Id, "stakes", isBotRace: true));
        Assert.Equal((false, null), (refused.Success, server.Journal));

        var everything = player.GameBalance.CampaignRaces.Max(race => new CampaignRace(race));
        game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = everything }));
        var match = game.Run(server.StartMatching(player.PlayerId, player.CurrentCar!.Id, "stakes", isBotRace: true));

        Assert.True(match.Success, match.ErrorMessage);
        Assert.Equal(2, server.CarPlayerMap.Count);
        var duel = Services.User.JournalRegistry.GetRegistered<PvpAggregate>(PvpAggregate.GetAddress(match.MatchId)).Aggregate!;
        Assert.Equal(match.MatchId, duel.State!.MatchId);
        game.AssertInSync();
    }

    /// <summary>The client has hardly sent anything to the back end yet.</summary>
    [Fact]
    public void APlayerWhoHasJustStartedTheGameGetsADuel()
    {
        using var game = TestSession.With(cars: ["kettra_boxen"], soft: 5000);
        game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = Services.Balance.CampaignRaces.Max(race => new CampaignRace(race)) }));
        game.Restart();
        game.SignIn();
        var player = Services.User.Game;
        game.Run(Services.Server.StartMatching(player.PlayerId, player.CurrentCar!.Id, "stakes", isBotRace: true));
        game.Run(3.5); // by then the rival has bet, and the race may start
        Assert.Null(Services.Server.Journal!.Aggregate!.State!.ErrorMessage);
    }

    /// <summary>The event that cancelled the duel was lost.</summary>
    [Fact]
    public void BettingInADuelThatNoLongerExistsReportsAnError()
    {
        using var game = TestSession.With(cars: ["kettra_boxen"], soft: 5000);
        var player = Services.User.Game;
        game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = player.GameBalance.CampaignRaces.Max(race => new CampaignRace(race)) }));
        game.Run(Services.Server.StartMatching(player.PlayerId, player.CurrentCar!.Id, "stakes", isBotRace: true));
        game.Link.OnEvent = static () => Fault.Lost;
        game.Run(120);
        game.Link.OnEvent = static () => Fault.None;

        var duel = Services.Server.Journal!.Aggregate!.State!;
        Assert.Null(duel.ErrorMessage);
        Assert.True(game.Run(Services.Duels.MakeStake(new(player.GameBalance.ItemMapping.SoftCurrencyItem, 0))).Error);
        Assert.NotNull(duel.ErrorMessage);
    }

    /// <summary>If its error was delivered late, it cancelled the race of the next duel.</summary>
    [Fact]
    public void OnlyTheLatestDuelReportsEvents()
    {
        using var game = TestSession.With(cars: ["kettra_boxen"], soft: 5000);
        var (server, player) = (Services.Server, Services.User.Game);
        game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = player.GameBalance.CampaignRaces.Max(race => new CampaignRace(race)) }));
        var former = Search();
        game.Run(server.CancelMatching(player.PlayerId));
        var (latest, errors) = (Search(), new List<string?>());
        Services.User.ServerEvent += evt => { if (evt is PvpStakesStatusEvent { Error: true } error) errors.Add(error.ErrorMessage); };
        foreach (var match in new[] { former, latest })
            game.Core.Events.Append(player.PlayerId, new AggregateEventEnvelop
            {
                Id = match,
                AggregateAddress = PvpAggregate.GetAddress(match),
                Timestamp = game.Time.GetUtcNow().ToUnixTimeMilliseconds(),
                Payload = Serializer.ToBinary(PvpStakesStatusEvent.Fail(match)),
            });
        game.Run(1);
        Assert.Equal([latest], errors);

        string Search() => game.Run(server.StartMatching(player.PlayerId, player.CurrentCar!.Id, "stakes", isBotRace: true)).MatchId!;
    }

    /// <param name="isRefused">Whether the search was already cancelled by a call whose response was lost.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CancellingASearchDoesNotCancelTheNextOne(bool isRefused)
    {
        using var game = TestSession.With(cars: ["kettra_boxen"], soft: 5000);
        var (server, player) = (Services.Server, Services.User.Game);
        game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = player.GameBalance.CampaignRaces.Max(race => new CampaignRace(race)) }));
        var left = Search();
        game.Run(.1);
        if (isRefused) game.Link.Answers["StopMatchMakingCall"] = """{"Success":false}""";
        var leaving = server.CancelMatching(player.PlayerId);
        var next = Search(); // before the back end has answered
        game.Run(Task.WhenAll(left, leaving, next));
        Assert.Equal((false, true), (left.Result.Success, next.Result.Success));

        Task<PvpInitializedEvent> Search() => server.StartMatching(player.PlayerId, player.CurrentCar!.Id, "stakes", isBotRace: true);
    }

    /// <summary>Among players, the search ends at once if no other player is online. Clocks may be too coarse to tell the two apart.</summary>
    [Fact]
    public void ASearchCanFollowAnotherOneAtTheSameTime()
    {
        using var game = TestSession.With(cars: ["kettra_boxen"], soft: 5000);
        var player = Services.User.Game;
        game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = player.GameBalance.CampaignRaces.Max(race => new CampaignRace(race)) }));
        var among = Search(isBotRace: false);
        for (var frame = 0; frame < 100 && !among.IsCompleted; frame++) GameLoop.Current.Step(1 / 60.0, draws: false); // the clock stands still
        Assert.False(among.Result.Success);
        Assert.True(game.Run(Search(isBotRace: true)).Success);

        Task<PvpInitializedEvent> Search(bool isBotRace) => Services.Server.StartMatching(player.PlayerId, player.CurrentCar!.Id, "stakes", isBotRace);
    }

    /// <summary>The first turn to bet begins with the duel, so the player must see it at once.</summary>
    [Fact]
    public void ARivalIsFoundAlsoIfTheResponseToTheSearchIsLost()
    {
        using var game = TestSession.With(cars: ["kettra_boxen"], soft: 5000);
        var player = Services.User.Game;
        game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = player.GameBalance.CampaignRaces.Max(race => new CampaignRace(race)) }));
        game.Run(1);
        game.Link.OnCall = static _ => Fault.ResponseLost;
        Assert.True(game.Run(Services.Server.StartMatching(player.PlayerId, player.CurrentCar!.Id, "stakes", isBotRace: true)).Success);
    }

    /// <summary>A player cancels a search and begins the next one, and only then hears of the rival that the first had found.</summary>
    [Fact]
    public void ARivalOfAnEarlierSearchIsNotTheNextOnes()
    {
        using var game = TestSession.With(cars: ["kettra_boxen"], soft: 5000);
        var (server, player, isFound) = (Services.Server, Services.User.Game, false);
        game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = player.GameBalance.CampaignRaces.Max(race => new CampaignRace(race)) }));
        game.Run(1);
        game.Link.OnEvent = () =>
        {
            isFound = true;
            return Fault.Delayed;
        };
        var left = Search();
        while (!isFound) game.Run(.05);
        _ = server.CancelMatching(player.PlayerId, isSearching: true);
        var next = game.Run(Search());
        game.Link.OnEvent = static () => Fault.None;
        Assert.Equal((false, true), (left.Result.Success, next.Success));
        game.Run(1);
        Assert.Null(server.Journal!.Aggregate!.State!.ErrorMessage);

        Task<PvpInitializedEvent> Search() => server.StartMatching(player.PlayerId, player.CurrentCar!.Id, "stakes", isBotRace: true);
    }

    /// <summary>After a restart of the back end, the refusal of an earlier request can arrive when the player is already in the next duel.</summary>
    [Fact]
    public void ALateRefusalEndsNoDuel()
    {
        using var game = TestSession.With(cars: ["kettra_boxen"], soft: 5000);
        var (server, player) = (Services.Server, Services.User.Game);
        game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = player.GameBalance.CampaignRaces.Max(race => new CampaignRace(race)) }));
        Assert.True(game.Run(server.StartMatching(player.PlayerId, player.CurrentCar!.Id, "stakes", isBotRace: true)).Success);
        game.Run(server.SetEntryPoint(() => Task.FromResult<IBackEndLink>(new InProcessLink(game.Core, isInline: true)))); // the sign-in leaves the game's thread
        var (internalId, playerId) = (server.AuthUser.InternalUserId!, player.PlayerId);
        var signIn = Task.Run(() => server.SignInAgain(internalId, playerId));
        TestWait.Until(() => signIn.IsCompleted, static () => { }); // game time stands still: on a busy machine, the duel would end meanwhile
        Assert.True(signIn.IsCompletedSuccessfully);
        game.Run(1);
        Assert.Null(server.Journal!.Aggregate!.State!.ErrorMessage);
    }
}
