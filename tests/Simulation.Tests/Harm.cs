using QVX.Cloud.Shared;

namespace QVX.Simulation;

/// <summary>
/// All that goes wrong around the players. What <see cref="Begin"/> draws lasts for a deed or several, until <see cref="Heal"/>; a clock that is
/// put and a damaged file come at once. Players themselves stop their games anywhere: see <see cref="Accounts.Turns"/>.
/// </summary>
internal sealed class Harm(Town world)
{
    /// <summary>It may be told of later, when whoever waited has given up.</summary>
    private static readonly TimeSpan RecentPeriod = TimeSpan.FromSeconds(150);

    private int _messageFaults, _actionsLeft;
    private TimeSpan _lastFault;

    public bool IsRecent => world.Time - _lastFault < RecentPeriod;

    /// <summary>Until then, nothing comes through in either direction.</summary>
    public TimeSpan HeldUntil { get; private set; }

    public bool IsOn => _actionsLeft > 0;

    public void Note() => _lastFault = world.Time;

    public void Begin(Random random)
    {
        Note();
        _actionsLeft = random.Next(4) == 0 ? 2 + random.Next(3) : 1;
        switch (random.Next(world.IsInsideTheGame ? 4 : 9))
        {
            case 0 or 1:
                world.Disk.Life = 1 + random.Next(12);
                world.Note($"the server dies at its write number {world.Disk.Life}");
                break;
            case 2 or 3:
                world.Disk.Room = random.Next(2) * random.Next(12);
                world.Note($"the disk has room for {world.Disk.Room} writes");
                break;
            case 4:
                HeldUntil = world.Time + TimeSpan.FromSeconds(5 + random.Next(60));
                world.Note($"the line is held for {(HeldUntil - world.Time).TotalSeconds} s");
                break;
            default:
                _messageFaults = 1 + random.Next(4 * _actionsLeft);
                world.Note($"the next {_messageFaults} calls or events go astray");
                break;
        }
    }

    public void PutClock(Random random)
    {
        var now = world.Clock.Now;
        var offset = random.Next(6) switch
        {
            0 => TimeSpan.FromSeconds(random.Next(120)),
            1 => TimeSpan.FromMinutes(random.Next(300)),
            2 => now.Date.AddDays(1) - now - TimeSpan.FromSeconds(3 + 2 * random.NextDouble()), // the next thing is done around midnight
            3 => TimeSpan.FromDays(1 + random.Next(3)),
            4 => TimeSpan.FromDays(28), // the season ends
            _ => -TimeSpan.FromHours(random.Next(100)),
        };
        world.Clock.Put(offset);
        world.Note($"the clock was put {(offset < TimeSpan.Zero ? "back" : "on")} by {offset.Duration()}");
        if (offset < TimeSpan.Zero) world.RestartServer(); // a machine whose clock is put right begins anew
        world.Run(3);
    }

    /// <summary>One of the server's files goes bad while it rests. The copy that it keeps holds the same.</summary>
    public void DamageFile(Random random)
    {
        var player = world.Players[random.Next(world.Players.Count)];
        var (file, save) = random.Next(3) == 0
            ? ("city", () => world.Core.City.Change(static _ => true))
            : (player.Id, (Action)(() => world.Core.With(player.Id, new CallContext { Client = world.Core.Owner }, static request =>
            {
                request.Save();
                return true;
            })));
        for (var i = 0; i < 2; i++) save();
        world.Note($"the file of {(file == player.Id ? player.Name : "the city")} is damaged");
        world.RestartServer(() => world.Disk.Damage(file, random));
    }

    public Fate DrawForCall() => PickDelivery(2, (Fate)(1 + world.Luck.Next(3))); // what the client itself sends twice is doubled

    public Fate DrawForEvent() => PickDelivery(3, (Fate)(1 + world.Luck.Next(4)));

    /// <summary>Each is something else to whoever has asked: he may ask again.</summary>
    public HttpRequestError DrawHowAnswersBreak() => world.Luck.Next(3) == 0 ? HttpRequestError.ResponseEnded : HttpRequestError.Unknown;

    /// <summary>A deed is over.</summary>
    public void Pass()
    {
        if (_actionsLeft == 1) Heal();
        else if (_actionsLeft > 1) _actionsLeft--;
    }

    public void Heal()
    {
        Note();
        (_messageFaults, _actionsLeft) = (0, 0);
        (world.Disk.Room, world.Disk.Life) = (null, null);
        while (HeldUntil > world.Time) world.Run(1);
    }

    private Fate PickDelivery(int oneOf, Fate delivery)
    {
        if (_messageFaults == 0 || world.Luck.Next(oneOf) > 0) return Fate.Arrives;
        _messageFaults--;
        Note();
        return delivery;
    }
}
