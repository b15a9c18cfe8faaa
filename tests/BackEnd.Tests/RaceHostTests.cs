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
    public async Task APlayerCanRaceADriverOfTheCity()
    {
        var time = new FastTime();
        var environment = new NetEnvironment { Clock = time };
        var ended = new TaskCompletionSource<DuelOutcome>();
        var address = new RaceHost(TestBackEnd.Cars, environment: environment).Start(Race(), ended.SetResult);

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
        await Waiting.Until(() =>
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
    public async Task ADuelIsCancelledIfNobodyConnects()
    {
        var ended = new TaskCompletionSource<DuelOutcome>();
        new RaceHost(TestBackEnd.Cars, environment: new NetEnvironment { Clock = new FastTime().Hurry() }).Start(Race(), ended.SetResult);
        await Waiting.Until(() => ended.Task.IsCompleted);
        Assert.Null((await ended.Task).Result);
    }

    private static DuelRace Race() => new("match", [new DuelSeat("ann", "her car", "kettra_boxen", default, IsDriver: false, 0), Driver], 201.168f, false, false);

    private sealed class Builder : IRaceCarBuilder
    {
        public Task<CommonCar> BuildCar(RaceParametersPacket.RaceCar car, bool isWetAsphalt) =>
            Task.FromResult(RaceCarFactory.CreateCar(TestBackEnd.Cars[car.Name!], isWetAsphalt, default));
    }
}
