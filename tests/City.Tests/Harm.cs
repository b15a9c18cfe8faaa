namespace QVX.Evenings;

/// <summary>What goes wrong around the players. It lasts for a deed, or for several; <see cref="Heal"/> ends it.</summary>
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
                town.Disk.IsFull = true;
                town.Note("the disk is full");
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

    public Fate DrawForCall() => Draw(1, (Fate)(1 + town.Luck.Next(3))); // what the client itself sends twice is doubled

    public Fate DrawForEvent() => Draw(3, (Fate)(1 + town.Luck.Next(4)));

    /// <summary>Each is something else to whoever has asked: he may ask again.</summary>
    public HttpRequestError DrawHowAnswersBreak() => town.Luck.Next(3) == 0 ? HttpRequestError.ResponseEnded : HttpRequestError.Unknown;

    /// <summary>A deed is over.</summary>
    public void Pass()
    {
        if (_deeds > 0 && --_deeds == 0) Heal();
    }

    public void Heal()
    {
        if (_deeds > 0 || _faults > 0) Note();
        (_faults, _deeds) = (0, 0);
        town.Disk.IsFull = false;
        town.Disk.Life = null;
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
