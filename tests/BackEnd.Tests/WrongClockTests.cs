/*
 * Checks what remains of a player's and a club's data after a back end has run with a wrong clock.
 * All but the last test act while the clock of _city is moved ahead, then open a second back end,
 * right, on the same files with the clock at _today or earlier, and look there at what was kept.
 * The last one sets the clock back under a running back end instead. Writes are delayed, so a test
 * that needs the files complete calls Save before the second start.
 */
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Calls;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data.Club.Call;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Server.Remote.Calls.YK.Services;

namespace QVX.Tests;

/// <summary>A machine's clock is wrong for a while, and then corrected.</summary>
public sealed class WrongClockTests : IDisposable
{
    private static readonly SerializationData.Balance.Impl.Items.Item Points = TestBackEnd.Rules.GetItem("points_D")!;

    /// <summary>
    /// Read before a test moves the clock, so it is the correct date for the second start.
    /// </summary>
    private readonly DateTime _today;
    private readonly TestBackEnd _city = new();
    private readonly TestClient _player;

    /// <summary>
    /// xUnit builds a new instance for each test case, so each begins with its own city, one
    /// signed-in player, a car and the same grants.
    /// </summary>
    public WrongClockTests()
    {
        _today = _city.Time.Now;
        _player = TestClient.SignedIn(_city);
        _player.BuyCar();
        _city.Grant(_player, game =>
        {
            game.PlayerState.CampaignProgress.LatestPassedRace = new(1, 4, 5);
            // The first test counts on this number: a year ahead fewer than 5000 must be left, and
            // after the correction exactly 5000 again.
            game.Inventory.AddItem(new ItemAmount(Points, 5000), ItemSourceType.Admin, "test");
            game.Inventory.AddItem(new ItemAmount(TestBackEnd.Rules.GetItem("soft"), 20_000), ItemSourceType.Admin, "test");
        });
    }

    /// <summary>
    /// A second back end is a using local of its test and is therefore disposed before this one,
    /// whose files it reads.
    /// </summary>
    public void Dispose() => _city.Dispose();

    /// <summary>
    /// Runs once for each kind of workshop. A job, chat messages and a club membership are dated a
    /// year ahead, and none of them may hold the player up once the date is right.
    /// </summary>
    [Theory]
    [InlineData(WorkshopType.UserWorkshop)]
    [InlineData(WorkshopType.ClubWorkshop)]
    public void AfterPlayingAYearAheadThereIsNothingToWaitFor(WorkshopType workshop)
    {
        _city.Time.Sleep(TimeSpan.FromDays(365));
        _player.SignIn();
        Assert.InRange(_player.Game.Inventory.GetAmount(Points), 0, 4999);
        Assert.NotNull(_player.Call(new JoinClubCall("TORQ")).ClubDetails);
        for (var i = 0; i < 5; i++) Say(_player);
        Assert.Equal(WorkshopSlotPlaceResult.Placed, Upgrade(_player, workshop));
        Save();

        // The first back end is not disposed yet; only what it has written to the files reaches
        // this one.
        using var right = new TestBackEnd(_city.Files, _today);
        var again = TestClient.SignedIn(right, _player.InternalId);
        Assert.Equal(5000, again.Game.Inventory.GetAmount(Points));
        // One day after _today must be enough. A car still bound to its job from a year ahead
        // would make the next placing fail.
        right.Time.Advance(TimeSpan.FromDays(1));
        Assert.Equal(WorkshopSlotPlaceResult.Placed, Upgrade(again, workshop));
        Say(again);
        again.Call(new LeaveClubCall());
        again.AssertInSync();
    }

    /// <summary>
    /// Three jobs are completed one after another in the future, and their outcome has to hold at
    /// the earlier date.
    /// </summary>
    [Fact]
    public void WhatWasDoneWithTheWrongClockIsNotDoneAgain()
    {
        _city.Time.Sleep(TimeSpan.FromDays(365));
        _player.SignIn();
        _city.Grant(_player, game => game.Cars[0].State.DurabilityState.SetDurabilityPercentage(.5));
        // The grant changed the game in the back end, so the client reads it again before a car is
        // taken from it.
        _player.Load();
        var car = _player.Game.Cars[0];
        Finish(_player.Call(new StartCarCustomizeCall(car.Id, car.State.Customization, WorkshopType.UserWorkshop)));
        Finish(_player.Call(new StartCarMaintenanceCall(car.Id, MaintenanceType.Paid, WorkshopType.UserWorkshop)));
        Finish(_player.Call(new StartCarUpgradeCall(car.Id, car.State.AllAvailableToInstallUpgrades.First().Name, WorkshopType.UserWorkshop)));

        using var right = new TestBackEnd(_city.Files, _today);
        var state = TestClient.SignedIn(right, _player.InternalId).Game.Cars[0].State;
        // Durability was set to .5 above, so a 1 shows that the maintenance still counts, and the
        // three false flags show that no job is running again.
        Assert.Equal(
            (false, false, false, 1), (state.UpgradesState.IsInstalling(), state.CustomizationState.IsInstalling(), state.DurabilityState.IsInMaintenance, state.DurabilityState.DurabilityPercentage));

        // The job has been requested before Finish gets it. Letting a day pass and fetching the
        // workshop after each placing keeps the three jobs on the one car from overlapping.
        void Finish(IWorkshopPlaceResultCall job)
        {
            Assert.Equal(WorkshopSlotPlaceResult.Placed, job.PlaceResult);
            _city.Time.Advance(TimeSpan.FromDays(1));
            _player.Call(new FetchUserWorkshopCall());
        }
    }

    /// <summary>
    /// The car is left with a job in the player's own workshop that was placed a year ahead. At the
    /// right date it goes into the club's workshop, and the old bay must not hold it as well.
    /// </summary>
    [Fact]
    public void ABayOccupiedInTheFutureAcceptsNoJobToday()
    {
        _player.Call(new JoinClubCall("TORQ"));
        _city.Time.Sleep(TimeSpan.FromDays(365));
        _player.SignIn();
        Assert.Equal(WorkshopSlotPlaceResult.Placed, Upgrade(_player, WorkshopType.UserWorkshop));
        _city.Time.Sleep(TimeSpan.FromDays(1));
        _player.Call(new FetchUserWorkshopCall());
        Save();

        using var right = new TestBackEnd(_city.Files, _today);
        var again = TestClient.SignedIn(right, _player.InternalId);
        Assert.Equal(WorkshopSlotPlaceResult.Placed, Upgrade(again, WorkshopType.ClubWorkshop));
        var bays = again.Call(new FetchUserWorkshopCall()).Workshop!.CarSlots.Concat(again.Call(new FetchClubWorkshopCall("TORQ")).Workshop!.CarSlots);
        // The bays of both workshops are looked at together: Single fails when the car is in none
        // of them and also when it is in two.
        Assert.Single(bays, bay => bay.HolderId == again.Game.Cars[0].Id);
    }

    /// <summary>The back end stops at the same moment.</summary>
    [Fact]
    public void ABayThatTheCarHasLeftForAnotherStaysEmpty()
    {
        _player.Call(new JoinClubCall("TORQ"));
        Assert.Equal(WorkshopSlotPlaceResult.Placed, Upgrade(_player, WorkshopType.ClubWorkshop));
        _city.Time.Sleep(TimeSpan.FromDays(1));
        Assert.Equal(WorkshopSlotPlaceResult.Placed, Upgrade(_player, WorkshopType.UserWorkshop));

        // Twelve hours before the start of the test, so even the first placing lies in the future:
        // the clock goes back by 36 hours in all. Save is not called after the second placing, so
        // delayed writes may still be outstanding.
        using var right = new TestBackEnd(_city.Files, _today.AddHours(-12));
        var again = TestClient.SignedIn(right, _player.InternalId);
        var bays = again.Call(new FetchUserWorkshopCall()).Workshop!.CarSlots.Concat(again.Call(new FetchClubWorkshopCall("TORQ")).Workshop!.CarSlots);
        Assert.Single(bays, bay => bay.HolderId == again.Game.Cars[0].Id);
    }

    [Fact]
    public void AClubKeepsTheVictoriesOfItsSeason()
    {
        _player.Call(new JoinClubCall("TORQ"));
        Win(_city);
        Win(_city);
        // The score after two victories at the right date, the measure for everything below.
        var points = GetPoints(_city);

        _city.Time.Sleep(TimeSpan.FromDays(365));
        _player.SignIn();
        Win(_city);
        Save();

        using var right = new TestBackEnd(_city.Files, _today);
        // The victory counted a year ahead must not show here, neither as more points nor as a
        // score begun anew.
        Assert.Equal(points, GetPoints(right));
        Win(right);
        Assert.Equal(points + 10, GetPoints(right));

        // Each victory is dated by the clock of the back end it is given, so the same call counts
        // for a different time in _city and in right.
        void Win(TestBackEnd city) => city.Core.Clubs.CountVictory(_player.Id, city.Core.Now);
        static int GetPoints(TestBackEnd city) => city.Core.Clubs.Read(book => book.GetDetails("TORQ").Points);
    }

    /// <summary>
    /// A race is begun three days ahead and its result arrives only after the clock has been
    /// corrected.
    /// </summary>
    [Fact]
    public void ARaceDrivenInTheMeantimeCounts()
    {
        _city.Time.Sleep(TimeSpan.FromDays(3));
        _player.SignIn();
        _city.Grant(_player, static game => game.PlayerState.CampaignProgress.CurrentRace = new(1, 1, 1));
        var race = _player.StartRace(RaceMode.Campaign).RaceId!;
        _player.Call(new BeginLocalRaceCall(race));
        Save();

        using var right = new TestBackEnd(_city.Files, _today, checksRaces: true);
        var again = TestClient.SignedIn(right, _player.InternalId);
        again.Call(new ApplyLocalRaceResultCall(again.Finish(race, true)));
        // Reads the player's record in the back end itself. Without a settled race the value is
        // null and the comparison fails.
        Assert.Equal(race, right.Core.RunForPlayer(again.Id, new CallContext(), static request => request.Record.SettledRace?.RaceId));
    }

    /// <summary>
    /// Leaving is dated a year ahead. A wait counted from that date would last more than a year,
    /// but two days after _today joining must work.
    /// </summary>
    [Fact]
    public void APlayerWhoLeftAClubInTheFutureWaitsAsLongAsEverybody()
    {
        _city.Time.Sleep(TimeSpan.FromDays(365));
        _player.SignIn();
        _player.Call(new JoinClubCall("TORQ"));
        Assert.True(_player.Call(new LeaveClubCall()).Success);
        Save();

        using var right = new TestBackEnd(_city.Files, _today);
        var again = TestClient.SignedIn(right, _player.InternalId);
        right.Time.Advance(TimeSpan.FromDays(2));
        Assert.NotNull(again.Call(new JoinClubCall("TORQ")).ClubDetails);
    }

    /// <summary>
    /// The same back end keeps running here. If Now simply followed the clock, it would end 59
    /// minutes and 30 seconds before the start; it has to end 30 seconds after it.
    /// </summary>
    [Fact]
    public void TimeContinuesWhenTheClockIsSetBackWhilePlaying()
    {
        var before = _city.Core.Now;
        _city.Time.Sleep(TimeSpan.FromHours(-1));
        _city.Time.Advance(TimeSpan.FromSeconds(30));
        Assert.Equal(before + TimeSpan.FromSeconds(30), _city.Core.Now);
    }

    /// <summary>Advances the time until delayed writes are done.</summary>
    private void Save() => _city.Time.Advance(TimeSpan.FromSeconds(10));

    private static void Say(TestClient player) => player.Call(new SendMessageToChatCall { PlayerId = player.Id, ChatRoomId = "TORQ", MessageText = "Hello" });

    /// <summary>
    /// Loads first, so that the car and its upgrades are those the back end knows now. The result
    /// is returned unchecked and the caller asserts it; First throws when no upgrade is left to
    /// install.
    /// </summary>
    private static WorkshopSlotPlaceResult Upgrade(TestClient player, WorkshopType workshop)
    {
        player.Load();
        var car = player.Game.Cars[0];
        return player.Call(new StartCarUpgradeCall(car.Id, car.State.AllAvailableToInstallUpgrades.First().Name, workshop)).PlaceResult;
    }
}
