namespace QVX.Evenings;

/// <summary>One seed: who does what, what goes wrong meanwhile, and what must hold all the same.</summary>
internal sealed class Evening
{
    private static readonly Choice[] Choices = [.. Races.Choices, .. Duels.Choices, .. Clubs.Choices, .. Workshops.Choices, .. Shop.Choices, .. Garage.Choices, .. Accounts.Choices];

    public Evening(int seed, bool tellsLogs = false)
    {
        (Seed, Town) = (seed, new(seed) { TellsLogs = tellsLogs });
        Ledger = new(Town);
    }

    public int Seed { get; }
    public Town Town { get; }
    public Ledger Ledger { get; }

    /// <summary>Of the last step.</summary>
    public IReadOnlyCollection<Deed> Deeds { get; private set; } = [];

    /// <summary>Something went wrong during the last step: what was refused may have been done.</summary>
    public bool IsHarmed { get; private set; }

    /// <summary>Plays until the end, or until a promise is broken.</summary>
    /// <param name="steps">Each is the same whichever others are played.</param>
    /// <returns>What was broken; null for nothing.</returns>
    public string? Play(IEnumerable<int> steps)
    {
        var step = 0;
        try
        {
            Town.Luck = new(Seed);
            Arrive();
            foreach (var next in steps)
            {
                step = next;
                Town.Luck = new(unchecked((Seed * 16777619) ^ step));
                Do(step);
                Keep(Promises.Always);
                if (Town.Luck.Next(60) == 0) Rest();
            }
            Rest();
            return null;
        }
        catch (BrokenPromise e)
        {
            return $"{Worker.Broken}{step}: {e.Message}";
        }
    }

    private void Keep(Promise[] promises)
    {
        foreach (var promise in promises)
            if (promise.Breaks(this).FirstOrDefault() is { } broken) throw new BrokenPromise($"{promise.Says}\n{broken}");
    }

    private void Rest()
    {
        Town.Note("all rest");
        (Deeds, IsHarmed) = ([], false);
        Town.Run(400, frame: 1);
        Keep(Promises.Always);
        Keep(Promises.AtRest);
    }

    private void Arrive()
    {
        foreach (var player in Town.Players)
        {
            Wait(player.Begin(), $"{player} begins");
            Wait(player.Furnish(Town.Luck), $"{player} is furnished");
        }
        Keep(Promises.Always);
    }

    private void Do(int step)
    {
        var luck = Town.Luck;
        (Deeds, IsHarmed) = ([], false);
        switch (luck.Next(30))
        {
            case 0: Town.PassTime(luck); break;
            case 1: Town.RestartServer(); break;
            case 2: Begin(Town.Players[luck.Next(Town.Players.Count)]); break;
            default: Act(step, luck); break;
        }
        Town.Run(.5);
        foreach (var player in Town.Players.Where(static player => player.Told.Count > 0))
        {
            Town.Note($"{player} reads: {player.Told[0].Message.Split('\n')[0]}");
            Begin(player); // as the message's button does
        }
    }

    private void Act(int step, Random luck)
    {
        IsHarmed = luck.Next(5) == 0;
        if (IsHarmed) Town.Harm.Begin(luck);
        Deed[] deeds = [.. Enumerable.Range(0, luck.Next(4) == 0 ? 2 : 1).Select(_ => new Deed(Town.Players[luck.Next(Town.Players.Count)], Draw(luck), new(luck.Next())))];
        Deeds = deeds;
        foreach (var deed in deeds)
        {
            Town.Note($"{step}. {deed}");
            deed.Begin();
        }
        Town.RunUntil(() => Array.TrueForAll(deeds, static deed => deed.Task.IsCompleted), 20);
        Town.Harm.Heal();
        foreach (var deed in deeds)
        {
            Wait(deed.Task, $"{deed}");
            Town.Note($"   {deed}: {(deed.Task.Exception?.InnerException is { } error ? error.Message.Split('\n')[0] : deed.Outcome switch { true => "done", false => "no", null => "he cannot know" })}");
        }
    }

    private void Begin(Player player)
    {
        Town.Note($"{player} starts the game again");
        Wait(player.Begin(), $"{player} starts the game again");
    }

    /// <summary>It ends, however it does.</summary>
    public void Wait(Task task, string what)
    {
        if (!Town.RunUntil(() => task.IsCompleted, 120)) throw new BrokenPromise($"When the harm ends, nobody waits for ever.\n{what}, and it has no end.");
    }

    private static Choice Draw(Random luck)
    {
        var at = luck.Next(Choices.Sum(static choice => choice.Weight));
        return Choices.First(choice => (at -= choice.Weight) < 0);
    }

    private sealed class BrokenPromise(string message) : Exception(message);
}
