using QVX.Cloud.Shared.Calls;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Server.Remote.Calls.RaceValidation;

namespace QVX.Tests;

public sealed class DivisionTests : IDisposable
{
    private static readonly SerializationData.Balance.Impl.Items.Item Points = TestBackEnd.Rules.GetItem("points_D")!;

    private readonly TestBackEnd _city = new();
    private readonly TestClient _player;

    public DivisionTests()
    {
        _player = TestClient.SignedIn(_city);
        _player.BuyCar();
        Have(0);
    }

    public void Dispose() => _city.Dispose();

    [Fact]
    public void ALevelIsRewardedOnceHoweverOftenItIsReachedAgain()
    {
        var band = TestBackEnd.Rules.Subdivisions[4];
        var gains = new List<decimal>();
        for (var i = 0; i < 2; i++)
        {
            Have(band.MaxPoints);
            var money = _player.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!);
            _player.Race(RaceMode.Divisions);
            _player.AssertInSync();
            gains.Add(_player.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!) - money);
        }
        Assert.Equal([band.Name + "-D"], _player.Game.PlayerState.FinishedSubdivisions);
        Assert.True(gains[0] > gains[1]);
    }

    /// <param name="bought">Tickets bought beyond the storage limit.</param>
    [Theory]
    [InlineData(false, false, 0, 10)]
    [InlineData(false, true, 0, 10)]
    [InlineData(true, false, 0, 9)]
    [InlineData(true, true, 0, 9)]
    [InlineData(false, false, 1, 11)]
    [InlineData(false, true, 3, 13)]
    public void ATicketIsOnlySpentIfTheRaceStartedHoweverThePlayerLeavesIt(bool begins, bool gameDies, int bought, int tickets)
    {
        var ticket = TestBackEnd.Rules.GetItem("ticket_division")!;
        _city.Grant(_player, game => game.Inventory.AddItemWithOverflow(new ItemAmount(ticket, bought), ItemSourceType.Admin, "test"));
        _player.Load();
        var race = _player.StartRace(RaceMode.Divisions);
        Assert.True(race.Success);
        _player.Call(new BeginLocalRaceCall("another race"));
        _player.Call(new CallOffLocalRaceCall("another race"));
        if (begins) _player.Call(new BeginLocalRaceCall(race.RaceId));
        _city.Time.Advance(TimeSpan.FromMinutes(2));
        if (gameDies) _city.Restart();
        else _player.Call(new CallOffLocalRaceCall(race.RaceId));
        var player = gameDies ? TestClient.SignedIn(_city, _player.InternalId) : _player;
        player.ApplyEvents();
        Assert.Equal(tickets, player.Game.Inventory.GetAmount(ticket));
    }

    /// <summary>By then, half of the points are gone, and the player is on a lower level.</summary>
    [Fact]
    public void ARaceDuringWhichTheSeasonEndsIsVerifiedOnItsOriginalStrip()
    {
        Have(450);
        var time = DriveAgain();
        var end = _player.Call(new GetLeaderboardNextSeasonStartCall()).NextRunDate!.Value.UtcDateTime;
        _city.Time.Sleep(end - _city.Time.Now - TimeSpan.FromSeconds(20));
        _player.SignIn();
        Assert.Equal(time, DriveAgain());
        _player.Load();
        Assert.Equal(225, _player.Game.Inventory.GetAmount(Points));

        float DriveAgain()
        {
            Assert.True(_player.StartRace(RaceMode.Divisions).Success);
            _city.Time.Advance(TimeSpan.FromSeconds(40));
            return _player.Call(new ValidateRaceCall { RaceMode = RaceMode.Divisions, Details = new() { PlayerRaceDetails = new([], [], 0) } }).PlayerTime;
        }
    }

    [Fact]
    public void PlayersOnTheLastLevelAreRewardedByPlaceWhenTheSeasonEnds()
    {
        Have(2500);
        _player.Race(RaceMode.Divisions);
        var board = $"{TestBackEnd.Rules.Subdivisions[^1].Name}-D";
        var own = _player.Call(new GetLeaderboardRankCall(board, int.MinValue)).Item!;
        Assert.InRange(own.Rank, 1, 5);
        Assert.Equal(own.Rank, _player.Call(new GetLeaderboardCall(board, int.MinValue)).Items!.Single(row => row.PlayerId == _player.Id).Rank);

        var end = _player.Call(new GetLeaderboardNextSeasonStartCall()).NextRunDate!.Value.UtcDateTime;
        _city.Time.Sleep(end - _city.Time.Now + TimeSpan.FromDays(3));
        _player.SignIn();
        _player.AssertInSync();

        var notice = Assert.IsType<PlayerRewardNotify>(Assert.Single(_player.Game.PlayerState.Notifications));
        Assert.Equal((1, own.Rank, board), (notice.SeasonNumber, notice.LeaderboardPlace, notice.SubdivisionCode));
        Assert.NotEmpty(notice.Reward);
        Assert.Equal((int)own.Score / 2, _player.Game.Inventory.GetAmount(Points));

        _player.SignIn();
        Assert.Single(_player.Game.PlayerState.Notifications);
    }

    [Fact]
    public void EverybodyOnTheLeaderboardsHasACountryEvenPlayersFromBeforeCountriesExisted()
    {
        Assert.Equal("FI", _player.Game.PlayerState.CountryCode);
        _city.Grant(_player, static game => game.PlayerState.CountryCode = "");
        var again = TestClient.SignedIn(_city, _player.InternalId);
        Assert.Equal("FI", again.Game.PlayerState.CountryCode);
        Assert.Equal("FI", again.Call(new GetLeaderboardRankCall($"{TestBackEnd.Rules.Subdivisions[^1].Name}-D", int.MinValue)).Item!.CountryCode);
    }

    [Theory]
    [InlineData(1900, 61)]
    [InlineData(2000, 38)]
    [InlineData(2200, 15)]
    [InlineData(2500, 2)]
    public void ThePlaceAmongTheDriversDependsOnThePoints(int points, int place)
    {
        Have(points);
        var row = TestClient.SignedIn(_city, _player.InternalId).Call(new GetLeaderboardRankCall($"{TestBackEnd.Rules.Subdivisions[^1].Name}-D", int.MinValue)).Item!;
        Assert.InRange(row.Rank, Math.Max(1, place - 8), place + 8);
    }

    private void Have(int points)
    {
        _city.Grant(_player, game =>
        {
            if (!game.GrantedUnlocks.Contains("divisions")) game.GrantedUnlocks.Add("divisions");
            game.Inventory.AddItem(new ItemAmount(Points, points - game.Inventory.GetAmount(Points)), ItemSourceType.Admin, "test");
        });
        _player.Load();
    }
}
