using System.Collections.Concurrent;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Local;
using QVX.Net;
using QVX.Net.Packets;
using QVX.Race;
using QVX.Serialization;
using Server.Data.Orvane;
using YK.Auth.Core;

namespace QVX.Tests;

/// <summary>A player whose back end runs in another process and can only be reached through a connection.</summary>
internal sealed class ServerPlayer : IDisposable
{
    private readonly LocalLink _link;
    private readonly AggregateRemoteClient<GameAggregate> _game;
    private readonly CancellationTokenSource _leaving = new();

    private ServerPlayer(LocalLink link)
    {
        var connection = new RemoteConnection(link.Functions) { SessionId = Guid.NewGuid().ToString() };
        _link = link;
        _game = new AggregateRemoteClient<GameAggregate>(connection);
        Ask = new RemoteMethodExecutor(new RemoteMethodProvider(connection));
    }

    public RemoteMethodExecutor Ask { get; }
    public string Id { get; private set; } = "";

    /// <summary>The player's secret.</summary>
    public string InternalId { get; } = Guid.NewGuid().ToString();
    public ConcurrentQueue<object> ReceivedEvents { get; } = [];
    public ConcurrentQueue<string> ReceivedMessages { get; } = [];
    public RaceClient? Race { get; private set; }
    public bool IsRacing { get; private set; }

    public static async Task<ServerPlayer> SignIn(Uri server)
    {
        var player = new ServerPlayer(await LocalLink.Connect(server));
        await player.Ask.Auth(player.InternalId, UserIdentifier.EmptyIdentifier);
        player.Id = (await player.Ask.GetPlayerId(player.InternalId)).PlayerId!;
        _ = player.Listen(player.Id, body =>
            player.ReceivedEvents.Enqueue(Serializer.FromBinary<IAggregateEvent>(Serializer.FromBinary<AggregateEventEnvelop>(Convert.FromBase64String(body))!.Payload)!));
        Assert.True(await player.Do(new InitializeGameContextCommand("")));
        var chat = (await player.Ask.ConnectToYkServices(player.Id)).QueueUrl!;
        await player.OpenQueue(chat).Delete(new("", "")); // creates the queue: it receives messages from its first request on
        _ = player.Listen(chat, player.ReceivedMessages.Enqueue);
        return player;
    }

    public async Task<bool> Do(IAggregateCommand command, string? address = null) =>
        (await _game.Execute(new AggregateCommandEnvelop(address ?? Id, command))).IsSuccess;

    public IMessageQueue OpenQueue(string name) => _link.OpenQueue(name);

    /// <returns>The car's id.</returns>
    public async Task<string> BuyCar(string offerName)
    {
        var offer = (await Ask.GetShop(Id, "Car Dealer")).Shop!.CurrentTab!.Items!.First(item => item.Name == offerName);
        var order = new OrvaneShopOrder { ShopName = "Car Dealer", OrderId = "first car" };
        order.PlaceItemOrder(offer.ShopEntityId!, 1);
        Assert.Equal("", (await Ask.CreateShopOrder(Id, order)).Error);
        return (await _game.Load(Id)).State is StateSnapshot { PlayerContext.CarsIds: [{ } car, ..] } ? car : "";
    }

    /// <summary>Waits for an event from the back end.</summary>
    public async Task<T> WaitForEvent<T>(Func<T, bool>? isMeant = null)
    {
        T? found = default;
        await Waiting.Until(() => (found = ReceivedEvents.OfType<T>().LastOrDefault(evt => isMeant?.Invoke(evt) ?? true)) is not null);
        return found!;
    }

    /// <param name="shiftEvery">In ticks.</param>
    public void BeginRace(PvpServerStartedEvent server, float throttle, int shiftEvery, NetEnvironment environment)
    {
        Race = new RaceClient(new RemoteRaceServerProvider(server.ClientKey!, server.Ip!, int.Parse(server.Port!)), Id, environment);
        Race.SendReady();
        Race.Run(new Builder());
        Race.Updater.DragRace.OnFixedUpdate += tick => Drive(tick, throttle, shiftEvery);
    }

    public void Dispose()
    {
        _leaving.Cancel();
        _link.Dispose();
    }

    private void Drive(long tick, float throttle, int shiftEvery)
    {
        IsRacing = true;
        var race = Race!.Updater.DragRace;
        if (race.IsSyncRmpStarted(tick)) Race.Updater.PlayerCar!.Accelerate = throttle;
        if (race.IsAutoStarted(tick) && tick % shiftEvery == 0) Race.ApplyGearUp();
    }

    private async Task Listen(string name, Action<string> hear)
    {
        var queue = _link.OpenQueue(name);
        while (!_leaving.IsCancellationRequested)
            foreach (var message in await queue.Receive(_leaving.Token))
            {
                hear(message.Body);
                await queue.Delete(message);
            }
    }

    private sealed class Builder : IRaceCarBuilder
    {
        public Task<CommonCar> BuildCar(RaceParametersPacket.RaceCar car, bool isWetAsphalt) =>
            Task.FromResult(RaceCarFactory.CreateCar(TestBackEnd.Cars[car.Name!], isWetAsphalt, default));
    }
}
