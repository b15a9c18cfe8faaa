using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Calls.Missions;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Server.Remote.Calls.RaceValidation;

namespace QVX.Tests;

/// <summary>A victory on a server that checks races takes three requests. Each may be lost, late or repeated, and the game may end between them.</summary>
public sealed class RaceSettlementTests : IDisposable
{
    private static readonly CampaignRace First = new(1, 1, 1);

    private readonly TestBackEnd _city = new(checksRaces: true);
    private TestClient _player;

    public RaceSettlementTests()
    {
        _player = TestClient.SignedIn(_city);
        _player.BuyCar();
        _city.Grant(_player, static game => game.GrantedUnlocks.Add("divisions"));
        _player.Load();
    }

    public void Dispose() => _city.Dispose();

    [Theory]
    [InlineData("validate, report, finish")]
    [InlineData("validate, validate, report, report, finish, finish, validate")]
    [InlineData("validate, start the game")]
    [InlineData("validate, restart, start the game, report, finish")]
    [InlineData("validate, report, restart, start the game, finish")]
    [InlineData("validate, select, report, finish")]
    [InlineData("validate, select, race, validate, report, finish")]
    [InlineData("validate, race, report, finish, start the game")]
    [InlineData("validate, report, race, validate, finish, report")]
    [InlineData("validate, report, sign in again")]
    [InlineData("validate, sign in again, report, finish")]
    public void AValidatedVictoryCountsOnceInWhateverOrderTheRequestsArrive(string requests)
    {
        Assert.True(_player.Send(new StartCampaignRaceCommand(First)).IsSuccess);
        var (race, drive) = (_player.StartRace(RaceMode.Campaign).RaceId!, Drive());
        _city.Time.Advance(TimeSpan.FromSeconds(30));
        var (money, payments) = (Money(), 0);
        foreach (var request in requests.Split(", "))
        {
            switch (request)
            {
                case "validate": _player.Call(new ValidateRaceCall { RaceId = race, RaceMode = RaceMode.Campaign, Details = drive }); break;
                case "report": Invoke(new ApplyLocalRaceResultCall(_player.Finish(race, true))); break;
                case "finish": _player.Send(new FinishCampaignRaceCommand(true)); break;
                case "select": Assert.True(_player.Send(new StartCampaignRaceCommand(First)).IsSuccess); break;
                case "race": Assert.True(_player.StartRace(RaceMode.Campaign).Success); break;
                case "restart": _city.Restart(); break;
                case "start the game": _player = TestClient.SignedIn(_city, _player.InternalId); break;
                case "sign in again":
                    _player.SignIn();
                    Assert.Equal(1, _player.Game.PlayerState.MissionsState.Find("once_win_025")!.Progress);
                    break;
                default: throw new ArgumentException(request);
            }
            if (request == "restart") continue;
            _player.Load();
            if (Money() > money) payments++;
            money = Money();
        }
        Assert.Equal(First, _player.Game.PlayerState.CampaignProgress.LatestPassedRace);
        Assert.Equal((1, 1), (payments, _player.Game.Cars[0].State.CarStatistics.Mileage));
        Assert.Equal(1, _city.Core.RunForPlayer(_player.Id, new CallContext(), static request => request.Record.Counters[MissionTriggerType.WinRace]));
    }

    /// <summary>After a long break of the connection, the race is validated while the player is already in the garage.</summary>
    [Fact]
    public void ARaceIsValidatedWithTheCarAsItWasAtTheStart()
    {
        Assert.True(_player.Send(new StartCampaignRaceCommand(First)).IsSuccess);
        var drive = Drive();
        var before = Validate(static () => { });
        var after = Validate(() =>
        {
            Assert.True(_player.Send(new CarTuningState.CarGearboxTuningCommand(_player.Game.CurrentCar!.Id, typeof(CarTuningGearboxState), 1, null)).IsSuccess);
            _city.Restart();
            _player = TestClient.SignedIn(_city, _player.InternalId);
        });
        Assert.Equal(before, after);

        float Validate(Action meanwhile)
        {
            var race = _player.StartRace(RaceMode.Campaign).RaceId;
            _player.Call(new BeginLocalRaceCall(race));
            meanwhile();
            return _player.Call(new ValidateRaceCall { RaceId = race, RaceMode = RaceMode.Campaign, Details = drive }).PlayerTime;
        }
    }

    /// <summary>The player was told that the race could not start, and cannot start another without a ticket.</summary>
    [Fact]
    public void ARaceWhoseStartWasNeverAnsweredIsRefundedByTheIdOfItsRequest()
    {
        var (tickets, request) = (Tickets(), Guid.NewGuid().ToString());
        StartDivisionRace(request);
        Assert.Equal(tickets - 1, Tickets());
        _player.Call(new CallOffLocalRaceCall(request));
        Assert.Equal(tickets, Tickets());
    }

    /// <summary>A request is repeated when its connection is silent, which may still deliver the first one much later.</summary>
    [Theory]
    [InlineData("start, begin", 1)]
    [InlineData("start, begin, finish", 1)]
    [InlineData("start, call off", 0)]
    [InlineData("call off", 0)]
    public void ADelayedRequestStartsNoOtherRace(string before, int price)
    {
        var (tickets, request, race) = (Tickets(), Guid.NewGuid().ToString(), "");
        foreach (var step in before.Split(", "))
        {
            if (step == "start") race = StartDivisionRace(request).RaceId!;
            else if (step == "begin") _player.Call(new BeginLocalRaceCall(race));
            else if (step == "finish") _player.Call(new ApplyLocalRaceResultCall(_player.Finish(race, false)));
            else _player.Call(new CallOffLocalRaceCall(request));
            _city.Time.Advance(TimeSpan.FromSeconds(20));
        }
        StartDivisionRace(request);
        Assert.Equal(tickets - price, Tickets());
        if (before.EndsWith("begin", StringComparison.Ordinal)) _player.Call(new ApplyLocalRaceResultCall(_player.Finish(race, false))); // refused unless the race is still open
    }

    /// <summary>What the client has not reported counts when the player signs in, unless the ticket may still be refunded.</summary>
    [Theory]
    [InlineData("race, call off, start the game", 0)]
    [InlineData("race, start the game", 0)]
    [InlineData("race, sign in again, call off", 0)]
    [InlineData("race, race, begin, call off, start the game", 1)]
    [InlineData("race, begin, sign in again, start the game", 1)]
    [InlineData("race, begin, finish, race, start the game", 1)]
    [InlineData("race, report, call off, race, report, begin, race, report, begin", 2)] // older games report a ticket at once
    public void MissionsCountOnlyTicketsThatAreNotRefunded(string steps, int count)
    {
        var race = "";
        foreach (var step in steps.Split(", "))
        {
            switch (step)
            {
                case "report": _player.Execute(new UpdateMissionProgressCommand("once_ticket_010", GetProgress() + 1)); break;
                case "race": race = StartDivisionRace(Guid.NewGuid().ToString()).RaceId!; break;
                case "begin": _player.Call(new BeginLocalRaceCall(race)); break;
                case "call off": _player.Call(new CallOffLocalRaceCall(race)); break;
                case "finish": _player.Call(new ApplyLocalRaceResultCall(_player.Finish(race, false))); break;
                case "sign in again": _player.SignIn(); break;
                case "start the game": _player = TestClient.SignedIn(_city, _player.InternalId); break;
                default: throw new ArgumentException(step);
            }
            _city.Time.Advance(TimeSpan.FromSeconds(20));
        }
        Assert.Equal(count, GetProgress());
        Assert.False(_player.Send(new UpdateMissionProgressCommand("once_ticket_010", count + 1)).IsSuccess);

        float GetProgress() => _player.Game.PlayerState.MissionsState.Find("once_ticket_010")!.Progress;
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ATicketThatWasPaidBeforeMidnightCountsOnTheDayOnWhichItsRaceBegins(bool isRefunded)
    {
        _city.Grant(_player, static game => game.GrantedUnlocks.Add("duels"));
        _city.Time.Sleep(new DateTime(2026, 1, 8, 23, 59, 0) - _city.Time.Now);
        var race = StartDivisionRace(Guid.NewGuid().ToString()).RaceId;
        _city.Time.Sleep(TimeSpan.FromMinutes(2));
        _player.Call(new FetchPlayerMissionsCall());
        if (isRefunded)
        {
            _player.Call(new CallOffLocalRaceCall(race));
            race = StartDivisionRace(Guid.NewGuid().ToString()).RaceId;
        }
        _player.Call(new BeginLocalRaceCall(race));
        Assert.False(_player.Send(new UpdateMissionProgressCommand("daily_5_fri_3", 2)).IsSuccess);
        Assert.True(_player.Send(new UpdateMissionProgressCommand("daily_5_fri_3", 1)).IsSuccess);
    }

    private StartLocalRaceCallResult StartDivisionRace(string request)
    {
        var mode = TestBackEnd.Rules.RaceModes.First(static race => race.Mode == RaceMode.Divisions);
        return _player.Call(new StartLocalRaceCall(new(request, mode.Name, RaceType.Local, mode.Mode, [new(_player.Id, _player.Game.PlayerState.SelectedCarId)], null)));
    }

    /// <summary>Returns the inputs of a good driver.</summary>
    private static RaceValidationDetails Drive()
    {
        var car = RaceCarFactory.CreateCar(TestBackEnd.Cars["kettra_boxen"], false, default);
        var (simulation, race) = (new OneCarRaceSimulation(), TestBackEnd.Rules.CampaignRaces[0]);
        simulation.RunRace(car, race.RaceTrack.Distance, race.HasBurnout, race.RaceTrack.IsWet);
        return new() { PlayerRaceDetails = simulation.Logic!.GetRaceStats(car).ToCarRaceDetails() };
    }

    /// <summary>Makes a call that the back end may refuse.</summary>
    private void Invoke(object call) => _player.Invoke(BackEndFunction.Server, call, new CallContext { PlayerId = _player.Id, Client = _player.Connection });

    private decimal Money() => _player.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!);
    private decimal Tickets() => _player.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("ticket_division")!);
}
