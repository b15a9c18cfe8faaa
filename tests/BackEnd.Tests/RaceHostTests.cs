using System.Diagnostics;
using Plugins.Vyro.Common.Models;
using QVX.BackEnd;
using QVX.Net;
using QVX.Net.Packets;
using QVX.Race;

namespace QVX.Tests;

/// <summary>Duels on real race servers, over loopback.</summary>
public sealed class RaceHostTests
{
    private static readonly DuelSeat Driver = new("jo_varga", "his car", "ostrel_vixa", default, IsDriver: true, 7);

    [Fact]
    public async Task APlayerRacesADriverOfTheCity()
    {
        var time = new FastTime();
        var environment = new NetEnvironment { Clock = time };
        var ended = new TaskCompletionSource<DuelOutcome>();
        var address = new RaceHost(TestCity.Cars, environment: environment).Start(Race(), ended.SetResult);

        var client = new RaceClient(new RemoteRaceServerProvider(address.Keys["ann"], address.Ip, address.Port), "ann", environment);
        client.SendReady();
        client.Run(new Builder());
        client.Updater.DragRace.OnFixedUpdate += tick =>
        {
            time.Hurry();
            var race = client.Updater.DragRace;
            if (race.IsSyncRmpStarted(tick)) client.Updater.PlayerCar!.Accelerate = .6f;
            if (race.IsAutoStarted(tick) && tick % 100 == 0) client.ApplyGearUp();
        };
        await Until(() =>
        {
            client.Poll();
            return ended.Task.IsCompleted;
        });

        var result = (await ended.Task).Result!;
        Assert.Equal(["ann", "jo_varga"], result.PlayerDetails!.Select(player => player.PlayerId));
        Assert.All(result.PlayerDetails!, player => Assert.InRange(player.RaceTime, 5, 60));
        Assert.Equal(result.PlayerDetails!.MinBy(player => player.RaceTime)!.PlayerId, result.Winner);
        await client.Stop();
    }

    [Fact]
    public async Task ADuelToWhichNobodyComesIsCalledOff()
    {
        var ended = new TaskCompletionSource<DuelOutcome>();
        new RaceHost(TestCity.Cars, environment: new NetEnvironment { Clock = new FastTime().Hurry() }).Start(Race(), ended.SetResult);
        await Until(() => ended.Task.IsCompleted);
        Assert.Null((await ended.Task).Result);
    }

    private static DuelRace Race() => new("match", [new DuelSeat("ann", "her car", "kettra_boxen", default, IsDriver: false, 0), Driver], 201.168f, false, false);

    private static async Task Until(Func<bool> condition)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); await Task.Delay(1))
            Assert.True(watch.Elapsed < TimeSpan.FromSeconds(60), "Nothing happens any more");
    }

    /// <summary>Runs ten times as fast once the players are there, and at once for those who don't come.</summary>
    private sealed class FastTime : TimeProvider
    {
        private const int Speed = 10;
        private readonly DateTimeOffset _start = DateTimeOffset.UtcNow;
        private readonly long _first = Stopwatch.GetTimestamp();
        private long _hurrySince = long.MaxValue;

        public FastTime Hurry()
        {
            Interlocked.CompareExchange(ref _hurrySince, Stopwatch.GetTimestamp(), long.MaxValue);
            return this;
        }

        public override long GetTimestamp()
        {
            var now = Stopwatch.GetTimestamp();
            return now + Math.Max(0, now - Volatile.Read(ref _hurrySince)) * (Speed - 1);
        }

        public override DateTimeOffset GetUtcNow() => _start + GetElapsedTime(_first);
    }

    private sealed class Builder : IRaceCarBuilder
    {
        public Task<CommonCar> BuildCar(RaceParametersPacket.RaceCar car, bool isWetAsphalt) =>
            Task.FromResult(RaceCarFactory.CreateCar(TestCity.Cars[car.Name!], isWetAsphalt, default));
    }
}
