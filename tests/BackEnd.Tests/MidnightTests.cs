using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Calls.Missions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Calls;

namespace QVX.Tests;

/// <summary>What a player sends in a day's last moment arrives after midnight, behind another call of theirs.</summary>
public sealed class MidnightTests : IDisposable
{
    private readonly TestBackEnd _city = new();
    private readonly TestClient _player;
    private readonly string _start;

    public MidnightTests()
    {
        _player = TestClient.SignedIn(_city);
        _start = FindStart();
    }

    public void Dispose() => _city.Dispose();

    /// <param name="delay">In seconds. A call that was lost is repeated after ten.</param>
    [Theory, InlineData(1), InlineData(11)]
    public void AMissionCountsForItsDay(int delay)
    {
        WaitUntilAfter(_city.Time.Now.Date.AddDays(1), delay);
        Assert.True(Send(new UpdateMissionProgressCommand(_start, 1), delay));
        Assert.True(Send(new ClaimMissionRewardCommand(_start), delay));
        _player.Load();
        Assert.All(_player.Call(new FetchPlayerMissionsCall()).Missions!, mission => Assert.True(mission.IsValid(_city.Time.Now)));
    }

    [Fact]
    public void TheSeasonEndsOnce()
    {
        _city.Core.RunForPlayer(_player.Id, new CallContext(), request =>
        {
            request.Record.Results = new(Soft: 1_000_000);
            request.Save();
            return true;
        });
        var end = _city.City.Seasons.GetEnd(_city.City.Seasons.GetNumber(_city.Time.Now));
        _city.Time.Sleep(end.AddHours(-1) - _city.Time.Now);
        _player.Load();
        var (start, coins) = (FindStart(), Coins());
        WaitUntilAfter(end);
        var prize = Coins() - coins;
        Assert.True(prize > 0);

        Send(new ClaimMissionRewardCommand(start));
        Assert.Equal(coins + prize, Coins());
    }

    private string FindStart()
    {
        var missions = _player.Call(new FetchPlayerMissionsCall()).Missions!;
        return TestBackEnd.Rules.Missions.First(mission => mission.TriggerType == MissionTriggerType.LaunchGame && missions.Exists(own => own.MissionName == mission.Name)).Name;
    }

    private void WaitUntilAfter(DateTime midnight, int seconds = 1)
    {
        _city.Time.Sleep(midnight.AddSeconds(seconds) - _city.Time.Now);
        _player.Call(new GetVersionCall());
    }

    private bool Send(Command command, int secondsAfterMidnight = 1) => _player.Send(command, underWay: TimeSpan.FromSeconds(secondsAfterMidnight + 1)).IsSuccess;

    private decimal Coins()
    {
        _player.Load();
        return _player.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!);
    }
}
