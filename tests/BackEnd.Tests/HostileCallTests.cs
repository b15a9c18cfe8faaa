using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Race;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Server.Remote.Calls;
using Server.Remote.Calls.RaceValidation;
using Server.Remote.Calls.YK.Services;

namespace QVX.Tests;

/// <summary>Calls that only a modified client would send. They must be refused without any effect.</summary>
public sealed class HostileCallTests : IDisposable
{
    private static readonly ItemAmount Million = new(TestBackEnd.Rules.GetItem("soft"), 1_000_000);

    private readonly TestBackEnd _city = new();
    private readonly TestClient _victim;
    private readonly TestClient _thief;

    public HostileCallTests()
    {
        (_victim, _thief) = (TestClient.SignedIn(_city), TestClient.SignedIn(_city));
        _victim.BuyCar();
        _thief.BuyCar();
    }

    public void Dispose() => _city.Dispose();

    public static TheoryData<string, object> Commands => new()
    {
        { "gives himself money by a message of the back end", new InboxAddItemsCommand([Million], "id", "me") },
        { "gives himself money as the staff does", new AdminAdjustCurrencyCommand(Million, "me") },
        { "has won a race that never was", new FinishCampaignRaceCommand(true) },
        { "has done more for a mission than he has", new UpdateMissionProgressCommand("once_win_025", 25) },
        { "counts a purchase that never was", new IncrementLimitedPurchaseCommand("shop_featured_first_night") },
        { "begins anew, with new money", new InitializeGameContextCommand("") },
        { "plays an older version", new UpdateVersionCommand("0.1") },
        { "plays a version that no game has yet, and is locked out of all", new UpdateVersionCommand("99.0") },
        { "races somewhere else", new SetRaceServerRegionCommand("moon") },
        { "tunes a car that is not his", new PlayerSelectCarCommand("no car of his") },
        { "takes a reward for a mission that he has not got", new ClaimMissionRewardCommand("no mission") },
        { "bets in a duel that he is not in", new PvpMakeStakeCommand("some-match", null, Million) },
    };

    [Theory, MemberData(nameof(Commands))]
    public void CommandsThatClientsMustNotSendAreRefused(string what, object command)
    {
        var before = State(_thief);
        var envelope = new AggregateCommandEnvelop(_thief.Id, (IAggregateCommand)(command is PvpMakeStakeCommand stake ? stake with { PlayerId = _thief.Id } : command));
        var answer = Invoke(_thief, BackEndFunction.Aggregate, envelope);
        Assert.True(answer.FunctionError is null, what);
        var text = System.Text.Encoding.UTF8.GetString(answer.Payload);
        Assert.Contains("\"IsSuccess\":false", text);
        Assert.DoesNotMatch("\"Error\":\"[^\"]*QVX", text); // neither internal type names nor an exception's own message
        Assert.Equal(before, State(_thief));
    }

    [Theory]
    [InlineData(0, false)] // the next command without an id would count as a retry
    [InlineData(64, true)]
    [InlineData(65, false)]
    public void IdsAreStoredAndThereforeLimitedInLength(int length, bool isTaken)
    {
        _city.Grant(_thief, game => game.Inventory.AddItem(Million, Cloud.Shared.Game.Items.ItemSourceType.Admin, "test"));
        var id = new string('x', length);
        Assert.Equal(isTaken, _thief.Send(new PlayerFinishTutorialCommand("shift"), commandId: id).IsSuccess);
        if (isTaken) Assert.Equal("", _thief.Buy("gems", _thief.FindOffer("gems", "shop_gems_1"), id).Error);
        else Refused(_thief, BackEndFunction.Server, new CreateShopOrderCall(new OrvaneShopOrder { ShopName = "gems", OrderId = id }), _thief.Id);
    }

    [Fact]
    public void NobodyCanActForAnotherPlayer()
    {
        var before = State(_victim);
        Refused(_thief, BackEndFunction.Aggregate, new AggregateLoadQuery<GameAggregate> { AggregateAddress = _victim.Id });
        Refused(_thief, BackEndFunction.Aggregate, new AggregateCommandEnvelop(_victim.Id, new PlayerResetTutorialCommand()));
        Refused(_thief, BackEndFunction.Server, new FetchStateCall(), _victim.Id);
        Refused(_thief, BackEndFunction.Server, new FetchStateCall(), "../../etc/passwd");
        Refused(_thief, BackEndFunction.Services, new SendMessageToChatCall { PlayerId = _victim.Id, ChatRoomId = "TORQ", MessageText = "Hi" }, _thief.Id);

        var race = new RaceDetails("id", "mode_2_practice", RaceType.Local, RaceMode.Trial, [new PlayerRaceDetails(_victim.Id, _victim.Game.Cars[0].Id)], null);
        Assert.False(_thief.Call(new StartLocalRaceCall(race)).Success);
        Assert.Equal(before, State(_victim));
    }

    [Fact]
    public void PicturesCanOnlyBeUploadedForYourOwnCarsAndTheLatestCounts()
    {
        byte[] png = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A, 1];
        var (own, other) = (_thief.Game.Cars[0].Id, _victim.Game.Cars[0].Id);
        Refused(_thief, BackEndFunction.Server, new StoreCarImageCall(other + "-1.png", png), _thief.Id);
        Refused(_thief, BackEndFunction.Server, new StoreCarImageCall(own + "-/../1.png", png), _thief.Id);
        Refused(_thief, BackEndFunction.Server, new StoreCarImageCall(own + "-1.png", [1, 2, 3]), _thief.Id);

        _thief.Call(new StoreCarImageCall(own + "-1.png", png));
        _thief.Call(new StoreCarImageCall(own + "-2.png", png));
        _thief.Call(new StoreCarImageCall(own + "-1.png", null));
        Assert.Equal([own + "-2"], Stored(own));
        _thief.Call(new StoreCarImageCall(own + "-2.png", null));
        Assert.Empty(Stored(own));
        Assert.Empty(Stored("../" + other));

        string[] Stored(string car) => _victim.Call(new GetAvailableCarIconsCall { CarObjectId = car }).FileNames!;
    }

    [Fact]
    public void AnOrderIsFilledOnceAndAtItsPrice()
    {
        _city.Grant(_thief, game => game.Inventory.AddItem(Million, Cloud.Shared.Game.Items.ItemSourceType.Admin, "test"));
        _thief.Load();
        var offer = _thief.FindOffer("gems", "shop_gems_1");
        var money = Money();
        Assert.Equal("", _thief.Buy("gems", offer, "order").Error);
        Assert.Equal("", _thief.Buy("gems", offer, "order").Error); // a retry: the response was lost
        Assert.Equal(money - offer.VirtualCurrencyPrice!.Value, Money());

        foreach (var quantity in new[] { 0, -5, 100, int.MinValue })
        {
            var order = new OrvaneShopOrder { ShopName = "gems" };
            order.PlaceItemOrder(offer.ShopEntityId!, quantity);
            Assert.NotEqual("", _thief.Call(new CreateShopOrderCall(order)).Error);
        }
        var car = _thief.FindOffer("Car Dealer", "offer_kettra_boxen");
        Assert.Equal(0, car.ActualEligibleQuantity);
        Assert.NotEqual("", _thief.Buy("Car Dealer", car).Error); // he already has one
        Assert.NotEqual("", _thief.Buy("gems", car).Error); // sold in another shop
        Assert.Equal(money - offer.VirtualCurrencyPrice!.Value, Money());
    }

    [Theory]
    [InlineData("null")]
    [InlineData("[null]")]
    public void AnOrderWithMissingEntriesIsRefused(string entries)
    {
        var order = Serializer.DeserializeFromJson<OrvaneShopOrder>($$"""{"shopName":"gems","items":{{entries}},"bundles":{{entries}},"virtualCurrencies":{{entries}}}""")!;
        Assert.NotEqual("", _thief.Call(new CreateShopOrderCall(order)).Error);
    }

    [Fact]
    public void ARaceIsPaidForAndRewardedOnce()
    {
        Assert.False(_thief.StartRace(RaceMode.Divisions).Success); // locked
        Assert.False(_thief.StartRace(RaceMode.PvP).Success); // only available on a race server
        Assert.False(_thief.StartRace(RaceMode.Campaign, "no car").Success);

        Assert.True(_thief.Execute(new StartCampaignRaceCommand(new CampaignRace(1, 1, 1))).IsSuccess);
        var id = _thief.StartRace(RaceMode.Campaign).RaceId!;
        var money = Money();
        foreach (var time in new[] { 0, -1, float.NaN, float.PositiveInfinity })
            Refused(_thief, BackEndFunction.Server, new ApplyLocalRaceResultCall(_thief.Finish(id, true, time)), _thief.Id);
        Refused(_thief, BackEndFunction.Server, new ApplyLocalRaceResultCall(_thief.Finish("another", true)), _thief.Id);

        for (var i = 0; i < 3; i++) _thief.Call(new ApplyLocalRaceResultCall(_thief.Finish(id, true)));
        Assert.True(_thief.Execute(new FinishCampaignRaceCommand(true)).IsSuccess);
        var won = Money();
        Assert.True(won > money);
        Assert.False(_thief.Send(new FinishCampaignRaceCommand(true)).IsSuccess);
        _thief.Load();
        Assert.Equal(won, Money());
    }

    [Fact]
    public void ASimulatedRaceHasTheResultThatItMustHave()
    {
        Assert.True(_thief.Execute(new StartCampaignRaceCommand(new CampaignRace(1, 1, 1))).IsSuccess);
        var id = _thief.StartRace(RaceMode.Campaign).RaceId!;
        var car = RaceCarFactory.CreateCar(TestBackEnd.Cars["kettra_boxen"], false, default);
        var simulation = new OneCarRaceSimulation();
        var race = TestBackEnd.Rules.CampaignRaces[0];
        var time = simulation.RunRace(car, race.RaceTrack.Distance, race.HasBurnout, race.RaceTrack.IsWet);

        // He has driven honestly, but claims another car and track, and an opponent who never started.
        var answer = _thief.Call(new ValidateRaceCall
        {
            RaceMode = RaceMode.Campaign,
            Details = new RaceValidationDetails
            {
                PlayerRaceDetails = simulation.Logic!.GetRaceStats(car).ToCarRaceDetails(),
                TrackSettings = new TrackSettings(false, false, 1),
                PlayerCarAssetName = "xarion_null",
            },
        });
        Assert.Equal(time, answer.PlayerTime, .2);
        Assert.Equal(answer.PlayerTime < answer.OpponentTime, answer.Success);

        _thief.Call(new ApplyLocalRaceResultCall(_thief.Finish(id, !answer.Success)));
        Assert.Equal(answer.Success, _thief.Send(new FinishCampaignRaceCommand(true)).IsSuccess);
    }

    [Fact]
    public void ClaimingHotTyresDoesNotMakeACarFaster()
    {
        var race = TestBackEnd.Rules.CampaignRaces.First(race => race.HasBurnout);
        _city.Grant(_thief, game => game.PlayerState.CampaignProgress.CurrentRace = new CampaignRace(race));
        Assert.Equal(Drive(0), Drive(long.MaxValue));

        float Drive(long grip)
        {
            Assert.True(_thief.StartRace(RaceMode.Campaign).Success);
            var time = _thief.Call(new ValidateRaceCall { RaceMode = RaceMode.Campaign, Details = new RaceValidationDetails { PlayerRaceDetails = new CarRaceDetails([], [], grip) } }).PlayerTime;
            Assert.InRange(time, 5, 120);
            return time;
        }
    }

    [Fact]
    public void AServerOnlyAcceptsVictoriesThatItHasVerified()
    {
        using var city = new TestBackEnd(checksRaces: true);
        var thief = TestClient.SignedIn(city);
        thief.BuyCar();
        Assert.True(thief.Execute(new StartCampaignRaceCommand(new CampaignRace(1, 1, 1))).IsSuccess);
        var id = thief.StartRace(RaceMode.Campaign).RaceId!;
        Refused(thief, BackEndFunction.Server, new ApplyLocalRaceResultCall(thief.Finish(id, true)), thief.Id); // too early: the race cannot be over yet
        city.Time.Advance(TimeSpan.FromSeconds(15));
        thief.Call(new ApplyLocalRaceResultCall(thief.Finish(id, true)));
        Assert.False(thief.Send(new FinishCampaignRaceCommand(true)).IsSuccess);

        // Another campaign race is selected after the one that was driven.
        id = thief.StartRace(RaceMode.Campaign).RaceId!;
        city.Time.Advance(TimeSpan.FromSeconds(15));
        city.Grant(thief, game => game.PlayerState.CampaignProgress.CurrentRace = new CampaignRace(5, 4, 5));
        Refused(thief, BackEndFunction.Server, new ApplyLocalRaceResultCall(thief.Finish(id, true)), thief.Id);
    }

    /// <summary>A program could know the winning inputs by heart. It still has to race: once for each ticket, and for as long as a player does.</summary>
    [Theory]
    [InlineData(RaceMode.Trial), InlineData(RaceMode.Campaign), InlineData(RaceMode.Divisions)]
    public void OnAServerNobodyWinsWithoutDrivingOrByRetrying(RaceMode mode)
    {
        using var city = new TestBackEnd(checksRaces: true);
        var thief = TestClient.SignedIn(city);
        thief.BuyCar();
        city.Grant(thief, game =>
        {
            game.GrantedUnlocks.AddRange(["practice", "divisions"]);
            game.PlayerState.CampaignProgress.CurrentRace = new CampaignRace(1, 1, 1);
        });
        var tickets = Tickets();

        var undriven = thief.StartRace(mode).RaceId!;
        city.Time.Advance(TimeSpan.FromMinutes(1));
        thief.Call(new ApplyLocalRaceResultCall(thief.Finish(undriven, true)));
        Assert.False(IsLastWon());

        var lost = thief.StartRace(mode).RaceId!;
        var bad = Drive(new CarRaceDetails([], [], 0));
        Assert.False(bad.Success);
        Assert.Equal(bad, Drive(new CarRaceDetails([.. new[] { 60, 150, 270, 430, 640 }.Select(tick => new RaceAction(tick, 1))], [], 0)));
        thief.Call(new CallOffLocalRaceCall(lost));
        Assert.Equal(mode == RaceMode.Divisions ? tickets - 2 : tickets, Tickets());

        city.Time.Advance(TimeSpan.FromSeconds(bad.PlayerTime - 1));
        Refused(thief, BackEndFunction.Server, new ApplyLocalRaceResultCall(thief.Finish(lost, true, .001f)), thief.Id);
        city.Time.Advance(TimeSpan.FromSeconds(1));
        thief.Call(new ApplyLocalRaceResultCall(thief.Finish(lost, true, .001f)));
        Assert.False(IsLastWon());

        ValidateRaceCallResult Drive(CarRaceDetails inputs) => thief.Call(new ValidateRaceCall { RaceMode = mode, Details = new RaceValidationDetails { PlayerRaceDetails = inputs } });
        decimal Tickets() => city.Core.RunForPlayer(thief.Id, new CallContext(), request => request.Game.Inventory.GetAmount(request.Balance.GetItem("ticket_division")!));
        bool IsLastWon() => city.Core.RunForPlayer(thief.Id, new CallContext(), request => request.Record.SettledRace!.IsWon);
    }

    [Theory]
    [InlineData(BackEndFunction.Server, "{")]
    [InlineData(BackEndFunction.Server, "null")]
    [InlineData(BackEndFunction.Server, "{\"$type\":\"System.Diagnostics.Process, System\"}")]
    [InlineData(BackEndFunction.Server, "{\"$type\":\"QVX.Cloud.Shared.Data.PlayerState, QVX.Cloud.Shared.Vantra\"}")]
    [InlineData(BackEndFunction.Auth, "{\"$type\":\"QVX.Cloud.Shared.Remote.Calls.FetchStateCall, QVX.Cloud.Shared.Vantra\"}")]
    [InlineData("delete", "{\"$type\":\"QVX.Cloud.Shared.Remote.Calls.FetchStateCall, QVX.Cloud.Shared.Vantra\"}")]
    public void InvalidCallsAreRefused(string function, string payload) => Assert.Equal(FunctionAnswer.Refused,
        _city.Core.Call(function, new CallContext { PlayerId = _thief.Id, Client = _thief.Connection }, System.Text.Encoding.UTF8.GetBytes(payload)).FunctionError);

    [Fact]
    public void TenMegabytesAreRefusedWithoutReadingThem() => Assert.Equal(FunctionAnswer.Refused,
        _city.Core.Call(BackEndFunction.Server, new CallContext { PlayerId = _thief.Id, Client = _thief.Connection }, new byte[10 << 20]).FunctionError);

    private int Money() => (int)_thief.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!);

    private string State(TestClient player)
    {
        player.Load();
        return Serializer.SerializeToJson(player.Game.PlayerState);
    }

    private static FunctionAnswer Invoke(TestClient client, string function, object call, string? playerId = null) =>
        client.Invoke(function, call, new CallContext { PlayerId = playerId, SessionId = playerId is null ? client.SessionId : null, Client = client.Connection });

    private static void Refused(TestClient client, string function, object call, string? playerId = null) =>
        Assert.Equal(FunctionAnswer.Refused, Invoke(client, function, call, playerId).FunctionError);
}
