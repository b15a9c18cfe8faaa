using QVX.Cloud.Shared;

namespace QVX.Evenings;

/// <summary>
/// All that goes wrong around the players. What <see cref="Begin"/> draws lasts for a deed or several, until <see cref="Heal"/>; a clock that is
/// put and a damaged file come at once. Players themselves stop their games anywhere: see <see cref="Accounts.Turns"/>.
/// </summary>
internal sealed class Harm(Town town)
{
    /// <summary>It may be told of later, when whoever waited has given up.</summary>
    private static readonly TimeSpan Aftermath = TimeSpan.FromSeconds(150);

    private int _faults, _deeds;
    private TimeSpan _last;

    public bool IsRecent => town.Time - _last < Aftermath;

    /// <summary>Until then, nothing comes through in either direction.</summary>
    public TimeSpan HeldUntil { get; private set; }

    public bool IsOn => _deeds > 0;

    public void Note() => _last = town.Time;

    public void Begin(Random luck)
    {
        Note();
        _deeds = luck.Next(4) == 0 ? 2 + luck.Next(3) : 1;
        switch (luck.Next(town.IsInsideTheGame ? 4 : 9))
        {
            case 0 or 1:
                town.Disk.Life = 1 + luck.Next(12);
                town.Note($"the server dies at its write number {town.Disk.Life}");
                break;
            case 2 or 3:
                town.Disk.Room = luck.Next(2) * luck.Next(12);
                town.Note($"the disk has room for {town.Disk.Room} writes");
                break;
            case 4:
                HeldUntil = town.Time + TimeSpan.FromSeconds(5 + luck.Next(60));
                town.Note($"the line is held for {(HeldUntil - town.Time).TotalSeconds} s");
                break;
            default:
                _faults = 1 + luck.Next(4 * _deeds);
                town.Note($"the next {_faults} calls or events go astray");
                break;
        }
    }

    public void PutClock(Random luck)
    {
        var now = town.Clock.Now;
        var ahead = luck.Next(6) switch
        {
            0 => TimeSpan.FromSeconds(luck.Next(120)),
            1 => TimeSpan.FromMinutes(luck.Next(300)),
            2 => now.Date.AddDays(1) - now - TimeSpan.FromSeconds(3 + 2 * luck.NextDouble()), // the next thing is done around midnight
            3 => TimeSpan.FromDays(1 + luck.Next(3)),
            4 => TimeSpan.FromDays(28), // the season ends
            _ => -TimeSpan.FromHours(luck.Next(100)),
        };
        town.Clock.Put(ahead);
        town.Note($"the clock was put {(ahead < TimeSpan.Zero ? "back" : "on")} by {ahead.Duration()}");
        if (ahead < TimeSpan.Zero) town.RestartServer(); // a machine whose clock is put right begins anew
        town.Run(3);
    }

    /// <summary>One of the server's files goes bad while it rests. The copy that it keeps holds the same.</summary>
    public void DamageFile(Random luck)
    {
        var player = town.Players[luck.Next(town.Players.Count)];
        var (file, save) = luck.Next(3) == 0
            ? ("city", () => town.Core.City.Change(static _ => true))
            : (player.Id, (Action)(() => town.Core.With(player.Id, new CallContext { Client = town.Core.Owner }, static request =>
            {
                request.Save();
                return true;
            })));
        for (var i = 0; i < 2; i++) save();
        town.Note($"the file of {(file == player.Id ? player.Name : "the city")} is damaged");
        town.RestartServer(() => town.Disk.Damage(file, luck));
    }

    public Fate DrawForCall() => Draw(2, (Fate)(1 + town.Luck.Next(3))); // what the client itself sends twice is doubled

    public Fate DrawForEvent() => Draw(3, (Fate)(1 + town.Luck.Next(4)));

    /// <summary>Each is something else to whoever has asked: he may ask again.</summary>
    public HttpRequestError DrawHowAnswersBreak() => town.Luck.Next(3) == 0 ? HttpRequestError.ResponseEnded : HttpRequestError.Unknown;

    /// <summary>A deed is over.</summary>
    public void Pass()
    {
        if (_deeds == 1) Heal();
        else if (_deeds > 1) _deeds--;
    }

    public void Heal()
    {
        Note();
        (_faults, _deeds) = (0, 0);
        (town.Disk.Room, town.Disk.Life) = (null, null);
        while (HeldUntil > town.Time) town.Run(1);
    }

    private Fate Draw(int oneOf, Fate fate)
    {
        if (_faults == 0 || town.Luck.Next(oneOf) > 0) return Fate.Arrives;
        _faults--;
        Note();
        return fate;
    }
}
