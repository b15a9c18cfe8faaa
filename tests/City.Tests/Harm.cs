namespace QVX.Evenings;

/// <summary>What goes wrong around the players. It ends when <see cref="Heal"/> says so.</summary>
internal sealed class Harm(Town town)
{
    private int _faults;

    /// <summary>When something last went wrong.</summary>
    public TimeSpan Last { get; private set; }

    public void Note() => Last = town.Time;

    public bool IsOn => _faults > 0 || town.Disk.IsFull || town.Disk.Life is not null;

    public void Begin(Random luck)
    {
        switch (luck.Next(4))
        {
            case 0 or 1:
                _faults = 1 + luck.Next(4);
                town.Note($"the next {_faults} calls or events go astray");
                break;
            case 2:
                town.Disk.IsFull = true;
                town.Note("the disk is full");
                break;
            default:
                town.Disk.Life = 1 + luck.Next(12);
                town.Note($"the server dies at its write number {town.Disk.Life}");
                break;
        }
    }

    public Fate DrawForCall() => Draw(1, (Fate)(1 + town.Luck.Next(3))); // what the client itself sends twice is doubled

    public Fate DrawForEvent() => Draw(3, (Fate)(1 + town.Luck.Next(4)));

    public void Heal()
    {
        if (IsOn) Note();
        _faults = 0;
        town.Disk.IsFull = false;
        if (!town.Disk.IsDead) town.Disk.Life = null;
    }

    private Fate Draw(int oneOf, Fate fate)
    {
        if (_faults == 0 || town.Luck.Next(oneOf) > 0) return Fate.Arrives;
        _faults--;
        Note();
        return fate;
    }
}
