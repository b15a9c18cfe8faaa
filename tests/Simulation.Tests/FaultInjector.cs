using QVX.Cloud.Shared;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>
/// Injects faults around the players. Those started by <see cref="StartRandomFault"/> last for one or several actions, or until
/// <see cref="EndFaults"/>; clock changes and corrupted files take effect once. Players also stop their games at any time: see
/// <see cref="Accounts.Turns"/>.
/// </summary>
internal sealed class FaultInjector(SimulatedWorld world)
{
    /// <summary>How long after a fault errors may still be reported, as when a caller times out.</summary>
    private static readonly TimeSpan RecentPeriod = TimeSpan.FromSeconds(150);

    /// <summary>If a connection dies unnoticed, a client may wait ten seconds for its events, and ask again a second later.</summary>
    private static readonly TimeSpan RecoveryTime = TimeSpan.FromSeconds(13);

    private int _messageFaults, _actionsLeft;
    private TimeSpan _lastFault, _lastMessageFault;

    public bool HadFaultRecently => world.Time - _lastFault < RecentPeriod;

    /// <summary>Until then, the network delivers nothing in either direction.</summary>
    public TimeSpan NetworkStallsUntil { get; private set; }

    public bool IsOn => _actionsLeft > 0;

    /// <summary>Whether the network has worked for so long that no player may lose anything because of it.</summary>
    public bool HasNetworkRecovered => world.Time - RecoveryTime > _lastMessageFault && world.Time - RecoveryTime > NetworkStallsUntil;

    public void RecordFault() => _lastFault = world.Time;

    public void StartRandomFault(Random random)
    {
        RecordFault();
        _actionsLeft = random.Next(4) == 0 ? 2 + random.Next(3) : 1;
        switch (random.Next(world.IsBackEndEmbedded ? 4 : 9))
        {
            case 0 or 1:
                world.Disk.OperationsUntilCrash = 1 + random.Next(12);
                world.Log($"the server will crash at disk operation {world.Disk.OperationsUntilCrash}");
                break;
            case 2 or 3:
                world.Disk.WritesUntilFull = random.Next(2) * random.Next(12);
                world.Log($"the disk will be full after {world.Disk.WritesUntilFull} writes");
                break;
            case 4:
                NetworkStallsUntil = world.Time + TimeSpan.FromSeconds(5 + random.Next(60));
                world.Log($"the network stalls for {(NetworkStallsUntil - world.Time).TotalSeconds} s");
                break;
            default:
                _messageFaults = 1 + random.Next(4 * _actionsLeft);
                world.Log($"{_messageFaults} calls or events will be lost, delayed or duplicated");
                break;
        }
    }

    public void PutClock(Random random)
    {
        world.SetServerClock(default);
        world.Run(5); // a client that has just requested the time ignores that of an event, and would restore the ticket that was paid in it
        var (now, seasons, kind) = (world.Clock.Now, TestContent.City.Seasons, random.Next(6));
        var midnight = kind == 4 ? seasons.GetEnd(seasons.GetNumber(now)) : now.Date.AddDays(1);
        var offset = kind switch
        {
            0 => TimeSpan.FromSeconds(random.Next(120)),
            1 => TimeSpan.FromMinutes(random.Next(300)),
            2 or 4 => midnight - now - TimeSpan.FromSeconds(3 + 2 * random.NextDouble()), // the next action happens when the day or the season ends
            3 => TimeSpan.FromDays(1 + random.Next(3)),
            _ => -TimeSpan.FromHours(random.Next(100)),
        };
        world.Clock.Put(offset);
        world.Log($"the clock is set {(offset < TimeSpan.Zero ? "back" : "forward")} by {offset.Duration()}");
        if (offset < TimeSpan.Zero) world.RestartServer(); // a server restarts after its clock was corrected
        world.Run(3);
        if (kind is not (2 or 4) || IsOn || world.IsBackEndEmbedded || random.Next(2) == 0) return;
        // What the players send before midnight arrives after it.
        RecordFault();
        (_actionsLeft, NetworkStallsUntil) = (1, world.Time + TimeSpan.FromSeconds(Math.Ceiling((midnight - world.Clock.Now).TotalSeconds) + random.Next(2)));
        world.Log("the network stalls until after midnight");
    }

    /// <summary>Corrupts one of the server's files while the server is stopped. Saving it twice first makes the backup copy identical.</summary>
    public void DamageFile(Random random)
    {
        var player = world.Players[random.Next(world.Players.Count)];
        var (file, save) = random.Next(3) == 0
            ? ("city", () => world.Core.City.Change(static _ => true))
            : (player.Id, (Action)(() => world.Core.RunForPlayer(player.Id, new CallContext { Client = world.Core.Owner }, static request =>
            {
                request.Save();
                return true;
            })));
        for (var i = 0; i < 2; i++) save();
        world.Log($"the file of {(file == player.Id ? player.Name : "the city")} is corrupted");
        world.RestartServer(() => world.Disk.Damage(file, random));
    }

    public Delivery PickCallDelivery() => PickDelivery(2, (Delivery)(1 + world.Random.Next(3))); // calls are not duplicated here: the client does that itself when it retries

    public Delivery PickEventDelivery() => PickDelivery(3, (Delivery)(1 + world.Random.Next(4)));

    /// <summary>Clients react differently to each of these errors; some of them they retry.</summary>
    public HttpRequestError PickResponseError() => world.Random.Next(3) == 0 ? HttpRequestError.ResponseEnded : HttpRequestError.Unknown;

    /// <summary>Counts a completed action. The last one that the faults are meant for ends them.</summary>
    public void CountAction()
    {
        if (_actionsLeft == 1) EndFaults();
        else if (_actionsLeft > 1) _actionsLeft--;
    }

    public void EndFaults()
    {
        RecordFault();
        (_messageFaults, _actionsLeft) = (0, 0);
        (world.Disk.WritesUntilFull, world.Disk.OperationsUntilCrash) = (null, null);
        while (NetworkStallsUntil > world.Time) world.Run(1);
        if (world.Random.Next(8) > 0) return;
        world.SetServerClock(-TimeSpan.FromMinutes(2 + world.Random.Next(300)));
        world.Log($"the server's clock is set back by {-world.ServerClock.Offset} while it runs");
    }

    private Delivery PickDelivery(int oneOf, Delivery delivery)
    {
        if (_messageFaults == 0 || world.Random.Next(oneOf) > 0) return Delivery.Normal;
        _messageFaults--;
        RecordFault();
        _lastMessageFault = world.Time;
        return delivery;
    }
}
