using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Local;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using Q2X.Server.Embedded;
using Server.Data.Orvane;
using QVX.Cloud.Shared.Orvane;

namespace QVX.Tests.Session;

public class SessionTests
{
    private static decimal Money => Services.User.Game.Inventory.GetAmount(Coins(0).Item!);

    private static ItemAmount Coins(decimal amount) => new(TestContent.Balance.Get<GameBalance>().Items.First(item => item.Name == "soft"), amount);

    [Fact]
    public void ANewPlayerPlaysAndIsFullyRestoredAfterARestart()
    {
        using var game = TestSession.With(cars: ["mizara_kado", "velletto_sparra"], soft: 5000);
        var second = Services.User.Game.Cars[1].Id;
        game.Run(Services.User.Execute(new PlayerSelectCarCommand(second)));
        game.AssertInSync();
        var id = Services.User.Game.PlayerId;

        game.Restart();
        Assert.Null(Services.User.GameContext);
        game.SignIn();

        Assert.Equal((id, second, 2, 5000), (Services.User.Game.PlayerId, Services.User.Game.CurrentCar!.Id, Services.User.Game.Cars.Count, Money));
        game.AssertInSync();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void TheEffectsOfACallAreVisibleWithItsResponse()
    {
        using var game = TestSession.With(soft: 100_000);
        var (user, server) = (Services.User, Services.Server);
        var begin = game.Time.Now;

        var offer = FindStarterCar(game);
        var car = TestContent.Balance.Get<GameBalance>().Cars.First(car => car.AssetName == "kettra_boxen");
        Assert.True(game.Run(user.PurchaseCar(car, async () => (await OrderCar(offer, "order 1")).Error == "")));
        Assert.Equal((car.Id, true), (user.Game.CurrentCar!.State.Balance.Id, Money < 100_000));

        game.Run(user.Execute(new StartCampaignRaceCommand(new(car.CarClass.Order, 1, 1))));
        var race = game.Run(server.StartRace(user.Game.GameBalance.RaceModes.First(mode => mode.Mode == RaceMode.Campaign).Name, RaceMode.Campaign));
        var end = user.Server.WaitFor<GameCommandExecutedEvent>(null, default);
        game.Run(server.FinishRace(race.RaceId!, 14.5f, new(null), win: true));
        Assert.True(end.IsCompletedSuccessfully);
        game.Run(user.Execute(new FinishCampaignRaceCommand(win: true)));

        // No call has waited for an event that never comes.
        Assert.InRange(game.Time.Now - begin, TimeSpan.Zero, TimeSpan.FromSeconds(.9));
        game.AssertInSync();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void ACommandIsVisibleImmediatelyAndRolledBackIfTheBackEndRefusesIt()
    {
        using var game = TestSession.With(cars: [TestContent.Balance.Get<GameBalance>().Cars.First(car => car.CarClass.Order == 1).AssetName]);
        game.Run(Services.User.Execute(new StartCampaignRaceCommand(new(1, 1, 1))));
        var before = Services.User.Game.PlayerState.CampaignProgress.LatestPassedRace;

        // This race was never driven.
        var finish = Services.User.Execute(new FinishCampaignRaceCommand(win: true));
        Assert.NotEqual(before, Services.User.Game.PlayerState.CampaignProgress.LatestPassedRace);

        Assert.Throws<CommandRefusedException>(() => game.Run(finish));
        Assert.Equal(before, Services.User.Game.PlayerState.CampaignProgress.LatestPassedRace);
        game.AssertInSync();
    }

    [Fact]
    public void CommandsForbiddenByTheRulesAreNotSent()
    {
        using var game = TestSession.With();
        var calls = 0;
        game.Link.OnCall = _ =>
        {
            calls++;
            return Fault.None;
        };
        Assert.Throws<InvalidOperationException>(() => game.Run(Services.User.Execute(new PlayerSelectCarCommand("no car"))));
        Assert.Equal(0, calls);
    }

    [Theory]
    [InlineData(Fault.Lost)]
    [InlineData(Fault.ResponseLost)]
    public void AfterABrokenConnectionACommandIsExecutedOnce(Fault fault)
    {
        using var game = TestSession.With(soft: 100);
        var faults = 3;
        game.Link.OnCall = _ => faults-- > 0 ? fault : Fault.None;
        game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(Coins(5), "")));

        Assert.Equal(105, Money);
        game.AssertInSync();
        Assert.Empty(game.Errors);
    }

    // It cannot be retried, because it is unknown whether it was processed.
    [Fact]
    public void AfterAnyOtherBrokenCallThePlayerIsReloaded()
    {
        using var game = TestSession.With(soft: 100_000);
        var offer = FindStarterCar(game);
        game.Link.OnCall = function => function == BackEndFunction.Server ? Fault.ResponseLost : Fault.None;
        Assert.Throws<HttpRequestException>(() => game.Run(OrderCar(offer, orderId: null)));
        game.Run(1);
        Assert.Single(Services.User.Game.Cars);
        game.AssertInSync();
    }

    [Fact]
    public void ABackEndThatCannotRecogniseRetriesReceivesAnOrderOnce()
    {
        using var game = TestSession.With(soft: 100_000);
        var (offer, orders) = (FindStarterCar(game), 0);
        (game.Link.KnowsCallsAgain, game.Link.ResponseError) = (false, HttpRequestError.ResponseEnded);
        game.Link.OnCall = function => function == BackEndFunction.Server && orders++ == 0 ? Fault.ResponseLost : Fault.None;
        Assert.Throws<HttpRequestException>(() => game.Run(OrderCar(offer, orderId: "one")));
        game.Run(1);
        Assert.Equal(1, orders);
        Assert.Single(Services.User.Game.Cars);
        game.AssertInSync();
    }

    [Fact]
    public void ABackEndThatCannotCancelRacesIsNotAskedTo()
    {
        using var game = TestSession.With();
        (game.Link.RefundsUnstartedRaces, game.Link.OnCall) = (false, _ => Fault.Lost);
        game.Run(Services.Server.BeginRace("race"));
        game.Run(Services.Server.CallOffRace("race"));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void AnAccountThatIsOnlyInTheResponseBelongsToThePlayer()
    {
        using var game = TestSession.With();
        game.Link.Answers["SyncOrvaneAccountCall"] = """{"AnonymousId":"guest"}""";
        game.Run(Services.Server.AuthUser.SyncOrvaneAccount());
        Assert.Equal("guest", Services.User.Game.OrvaneAccount.OrvaneId);
    }

    [Fact]
    public void WithAFullDiskThePlayerKeepsWhatWasSavedLast()
    {
        using var game = TestSession.With(soft: 100);
        game.Files.WritesLeft = 0;
        Assert.ThrowsAny<RemoteException>(() => game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(Coins(5), ""))));
        Assert.NotEmpty(game.Errors);
        game.Run(2);
        Assert.Equal(100, Money);

        game.Files.WritesLeft = int.MaxValue;
        game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(Coins(5), "")));
        Assert.Equal(105, Money);
        game.AssertInSync();
    }

    [Fact]
    public void APlayerThatCannotBeCreatedIsAnError()
    {
        using var game = TestSession.Empty();
        game.Files.WritesLeft = 0;
        Services.User.OnInitialized += () => Assert.Fail("No player was loaded.");
        var error = Assert.Throws<InvalidOperationException>(game.SignIn);
        Assert.StartsWith("Failed to initialize player ", error.Message);
    }

    [Fact]
    public void WhereverTheFirstSignInFailsTheNextOneSucceeds()
    {
        var isDone = false;
        for (var good = 0; !isDone; good++)
        {
            using var game = TestSession.Empty();
            var (calls, initialized) = (0, 0);
            Services.User.OnInitialized += () => initialized++;
            game.Link.OnCall = _ => calls++ < good ? Fault.None : Fault.Lost;
            var first = Services.Server.AuthUser.WaitAuthorization();
            game.Run(first.TryExecute());
            isDone = first.IsCompletedSuccessfully;

            game.Link.OnCall = _ => Fault.None;
            game.SignIn();
            Assert.Equal((true, 1), (Services.User.IsReady, initialized));
            Assert.Equal($"{game.AppVersion}", Services.User.Game.PlayerState.Version);
            game.AssertInSync();
        }
    }

    [Fact]
    public void AModeThatMovedToARaceWonLongAgoOpensAtTheNextStart()
    {
        using var game = TestSession.With();
        var (player, race) = (Services.User.Game.PlayerId, Services.Balance.CampaignRaces.First(static race => race.GrantedUnlock == "divisions"));
        game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(race) }));
        game.Restart();

        var storage = new LocalStateFileStorage(game.Files, game.Time);
        var stored = game.Run(storage.FetchState(player))!;
        Assert.True(stored.Player.State.GrantedUnlocks.Remove("divisions"));
        game.Run(storage.Save(stored));

        game.SignIn();
        game.AssertInSync();
        Assert.True(Services.User.HasUnlock("divisions"));
    }

    [Fact]
    public void APlayerWhoHasUsedANewerVersionMustUpdate()
    {
        using var game = TestSession.With();
        game.AppVersion = new(1, 1, 0);
        game.Restart();
        game.SignIn();
        Assert.True(Services.User.IsReady);

        game.Restart();
        game.Link.AppVersion = new(1, 0, 0);
        game.SignIn();
        Assert.False(Services.User.IsSatisfiedMinVersion);
        Assert.Null(Services.User.GameContext);
        Assert.Equal([SessionErrors.LowClientVersion], game.Errors.Select(error => error.Message));
    }

    /// <summary>With other content, prices and races would differ between the game and the server.</summary>
    [Fact]
    public void APlayerCannotContinueAfterTheServerWasUpdated()
    {
        using var game = TestSession.With();
        var address = FreePort.Address();
        using (Serve("first run", "content"))
        {
            game.Run(Services.Server.SetEntryPoint(async () => await LocalLink.Connect(address, time: new ManualTime())));
            game.Run(Services.Server.ReInitialization());
        }
        using (Serve("second run", "content"))
        {
            Complete(Services.Server.GetVersion());
            Assert.DoesNotContain(game.Errors, static error => error.Message == LocalLink.OtherContent);
        }
        using (Serve("third run", "new content"))
        {
            TestWait.Until(() => game.Errors.Any(static error => error.Message == LocalLink.OtherContent), game.Step);
            Assert.Throws<RemoteException>(() => Complete(Services.Server.ReInitialization()));
        }

        // Calls on the closed connection fail in real time, and are repeated in game time.
        void Complete(Task call)
        {
            TestWait.Until(() => call.IsCompleted, game.Step);
            call.GetAwaiter().GetResult();
        }

        // A restarted server does not know its clients.
        LocalLambdaServer Serve(string run, string content) => new(address, client => new InProcessLink(game.Core, client: client + run), content);
    }

    [Fact]
    public void SigningInElsewhereIsReportedOnce()
    {
        using var game = TestSession.With();
        var elsewhere = new AggregateRemoteClient<GameAggregate>(new(game.Link) { SessionId = "another", Queue = Services.Server.Connection.Queue, Time = game.Time });
        game.Run(elsewhere.Execute(new(Services.User.Game.PlayerId, new RevalidateOrvaneStateCommand())));
        game.Run(elsewhere.Execute(new(Services.User.Game.PlayerId, new PlayerResetTutorialCommand())));
        game.Run(3);

        LoseACall();
        Assert.Single(game.Errors);

        // The player returns: this game is the active one again, and reports errors.
        game.Run(Services.Server.ReInitialization());
        game.Run(Services.User.Execute(new PlayerFinishTutorialCommand("garage")));
        game.AssertInSync();
        Assert.Single(game.Errors);
        LoseACall();
        Assert.Equal(2, game.Errors.Count);

        void LoseACall()
        {
            game.Link.OnCall = _ => Fault.Lost;
            game.Run(Services.Server.GetVersion().TryExecute());
            game.Link.OnCall = _ => Fault.None;
        }
    }

    /// <summary>The event of the other sign-in is lost, as during a restart of the back end.</summary>
    [Fact]
    public void AReloadDoesNotEndTheGameOnAnotherDeviceAndARefusalNamesThatDevice()
    {
        using var game = TestSession.With();
        var elsewhere = new AggregateRemoteClient<GameAggregate>(new(game.Link) { SessionId = "another", Queue = Services.Server.Connection.Queue, Time = game.Time });
        game.Link.OnEvent = () => Fault.Lost;
        game.Run(elsewhere.Execute(new(Services.User.Game.PlayerId, new RevalidateOrvaneStateCommand())));
        game.Run(Services.User.ReloadUser());
        Assert.True(game.Run(elsewhere.Execute(new(Services.User.Game.PlayerId, new PlayerFinishTutorialCommand("garage")))).IsSuccess);
        game.Run(2);
        Assert.Empty(game.Errors);

        game.Link.OnEvent = () => Fault.None;
        game.Run(Services.User.Execute(new PlayerFinishTutorialCommand("race")).TryExecute());
        game.Run(2);
        Assert.Equal([SessionErrors.AnotherSession], game.Errors.Select(error => error.Message));
    }

    [Fact]
    public void NothingIsReportedTwiceHoweverOftenThePlayerIsLoaded()
    {
        using var game = TestSession.With(soft: 100);
        var (items, events, changes, initialized) = (0, 0, 0, 0);
        Services.User.ItemChanged += (_, _) => items++;
        Services.User.ServerEvent += _ => events++;
        Services.User.OnInitialized += () => initialized++;
        for (var i = 0; i < 3; i++) game.Run(Services.User.ReloadUser());
        for (var i = 0; i < 3; i++) game.Run(Services.Server.AuthUser.UpdateUser());
        game.Run(2);
        Assert.Equal(6, initialized);

        (items, events) = (0, 0);
        Screens.DataChanged += () => changes++;
        var gift = Services.User.CreateEnvelop(new AdminAdjustCurrencyCommand(Coins(5), ""));
        game.Run(Services.User.AggregateClient.Execute(gift));
        game.Run(2);
        Assert.Equal((1, 1, 1, 105), (items, events, changes, Money));
    }

    [Fact]
    public void QueuedCommandsRunOneByOneAndARefusedOneDoesNotStopTheOthers()
    {
        using var game = TestSession.With();
        var user = Services.User;
        user.Executor.ExecuteAsync(new PlayerFinishTutorialCommand("garage"));
        user.Executor.ExecuteAsync(new PlayerFinishTutorialCommand("garage"));
        user.Executor.ExecuteAsync(new PlayerFinishTutorialCommand("race"));
        Assert.Equal(["garage"], user.Game.PlayerState.TutorialSteps);

        game.Run(user.AsyncExecutionQueue.Emptied);
        Assert.Equal(["garage", "race"], user.Game.PlayerState.TutorialSteps);

        user.Executor.ExecuteAsync(new PlayerResetTutorialCommand());
        user.Executor.ExecuteAsync(new PlayerFinishTutorialCommand("shop"));
        game.Run(Services.Server.AuthUser.UpdateUser());
        Assert.Equal(["shop"], user.Game.PlayerState.TutorialSteps);
        game.AssertInSync();
    }

    private static ShopItem FindStarterCar(TestSession game) =>
        game.Run(Services.Server.MethodExecutor.GetShop(Services.User.Game.PlayerId, "Car Dealer"))
            .Shop!.CurrentTab!.Items!.First(offer => offer.Name == "offer_kettra_boxen");

    private static Task<FinalizeOrderResult> OrderCar(ShopItem offer, string? orderId)
    {
        var order = new OrvaneShopOrder { ShopName = "Car Dealer", OrderId = orderId };
        order.PlaceItemOrder(offer.ShopEntityId!, 1);
        return Services.Server.MethodExecutor.CreateShopOrder(Services.User.Game.PlayerId, order);
    }
}
