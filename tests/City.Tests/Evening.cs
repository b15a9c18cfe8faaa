namespace QVX.Evenings;

/// <summary>One seed: who does what, what goes wrong meanwhile, and what must hold all the same.</summary>
internal sealed class Evening
{
    /// <summary>All that players do. Each family begins with the list of its deeds.</summary>
    private static readonly Choice[] Choices =
    [
        .. Races.Choices, .. Duels.Choices, .. Missions.Choices,
        .. Garage.Choices, .. Workshops.Choices,
        .. Shop.Choices, .. Store.Choices,
        .. Clubs.Choices, .. Chat.Choices,
        .. Accounts.Choices, .. Questions.Choices,
    ];

    public Evening(int seed, bool tellsLogs = false)
    {
        (Seed, Town) = (seed, new(seed) { TellsLogs = tellsLogs });
        Ledger = new(Town);
    }

    public int Seed { get; }

    /// <summary>That is played now; 0 before the first.</summary>
    public int Step { get; private set; }

    public Town Town { get; }
    public Ledger Ledger { get; }

    /// <summary>Since all was well last.</summary>
    public IReadOnlyCollection<Deed> Deeds { get; private set; } = [];

    /// <summary>Something went wrong meanwhile: what was refused may have been done.</summary>
    public bool IsHarmed { get; private set; }

    /// <summary>Plays until the end, or until a promise is broken.</summary>
    /// <param name="steps">Each is the same whichever others are played.</param>
    /// <returns>What was broken; null for nothing.</returns>
    public string? Play(IEnumerable<int> steps)
    {
        try
        {
            Town.Luck = new(Seed);
            foreach (var player in Town.Players) Begin(player);
            Gather();
            Keep(Promises.Always);
            foreach (var step in steps)
            {
                Step = step;
                Town.Luck = new(unchecked((Seed * 16777619) ^ step));
                Do(step);
                if (Town.Luck.Next(60) == 0) Rest();
            }
            Rest();
            return null;
        }
        catch (BrokenPromise e)
        {
            return $"{Worker.Broken}{Step}: {e.Message}";
        }
        catch (Exception e)
        {
            return $"{Worker.Broken}{Step}: The evening itself fails with {e.GetType().Name}.\n{e}";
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
        if (Town.Harm.IsOn)
        {
            Town.Harm.Heal();
            Settle();
        }
        (Deeds, IsHarmed) = ([], false);
        Town.Run(400, frame: 1);
        Gather();
        Keep(Promises.AtRest);
        Gather();
        Keep(Promises.Always);
    }

    private void Do(int step)
    {
        var luck = Town.Luck;
        switch (luck.Next(30))
        {
            case 0: Town.Harm.PutClock(luck); break;
            case 1: Town.RestartServer(); break;
            case 2 or 3: Take(Draw(Accounts.Turns, static turn => turn.Weight, luck), Town.Players[luck.Next(Town.Players.Count)]); break;
            case 4 when luck.Next(4) == 0 && !Town.Harm.IsOn: Town.Harm.DamageFile(luck); break;
            default: Act(step, luck); break;
        }
        Town.Run(.5);
        if (Town.Harm.IsOn) return; // what must hold is looked at when it ends
        Settle();
        (Deeds, IsHarmed) = ([], false);
    }

    /// <summary>Nothing goes wrong any more.</summary>
    private void Settle()
    {
        if (Deeds.Any(static deed => deed.IsCutOff)) Town.Run(7, frame: 1); // so long a game that goes on elsewhere sends again what went astray
        Town.RunUntil(() => Town.CallsOnTheirWay == 0, 70);
        Gather();
        // What his last game had sent may have been done after this one had asked. No event tells of a purchase or a club: he sees it when he is read anew.
        foreach (var player in Town.Players.Where(player => Deeds.Any(deed => deed.Player == player && deed.IsCutOff)))
            Wait(player.Do(static () => Services.User.ReloadUser()), $"{player} is read anew");
        Keep(Promises.Always);
    }

    private void Act(int step, Random luck)
    {
        if (luck.Next(5) == 0 && !Town.Harm.IsOn) Town.Harm.Begin(luck);
        // Nobody presses the same button twice at once: the page is shut while it waits.
        Deed[] deeds = [.. Enumerable.Range(0, luck.Next(4) == 0 ? 2 : 1).Select(_ => Choose(luck)).Where(static deed => deed.Player is { IsHere: true, IsNew: false }).DistinctBy(static deed => deed.ToString())];
        if (deeds is [{ Player: ScreenPlayer }, { Player: ScreenPlayer }]) deeds = deeds[..1]; // he has one hand
        (Deeds, IsHarmed) = ([.. Deeds, .. deeds], IsHarmed || Town.Harm.IsOn);
        foreach (var deed in deeds)
        {
            Town.Note($"{step}. {deed}");
            deed.Begin();
        }
        if (luck.Next(20) == 0 && deeds is [var first, ..])
        {
            IsHarmed = true;
            Town.Run(luck.Next(20) * .1);
            Take(Draw(Accounts.Turns, static turn => turn.Weight, luck), first.Player);
        }
        Town.RunUntil(() => Array.TrueForAll(deeds, static deed => deed.IsOver), 20);
        Town.Harm.Pass();
        foreach (var deed in deeds)
        {
            Wait(() => deed.IsOver, $"{deed}");
            Town.Note($"   {deed}: {(deed.Task.Exception?.InnerException is { } error ? error.Message.Split('\n')[0] : deed.Outcome switch { true => "done", false => "no", null => "he cannot know" })}");
        }
    }

    /// <summary>Whoever has screens does small things, and so more of them.</summary>
    private Deed Choose(Random luck)
    {
        var player = Town.Screen is { } screen && luck.Next(2) == 0 ? screen : Town.Players[luck.Next(Town.Players.Count)];
        return new(player, Draw(player == Town.Screen ? Presses.Choices : Choices, static choice => choice.Weight, luck), new(luck.Next())) { IsHarmed = Town.Harm.IsOn };
    }

    private void Take(Turn turn, Player player)
    {
        if (player == Town.Screen || !turn.Do(Town, player)) return; // his own pages lead there
        Town.Note($"{player} {turn}");
        Begin(player);
    }

    private void Begin(Player player)
    {
        if (Town.IsInsideTheGame) Town.RestartServer();
        else player.Begin();
        Wait(() => player.Arrival.IsCompleted, $"{player} starts the game");
    }

    /// <summary>Whoever reads that something has ended his game starts it again, as the message's button does.</summary>
    private void Gather()
    {
        if (Town.Screen is { } screen) Wait(screen.Do(screen.Recover), $"{screen} does what the message says");
        foreach (var player in Town.Players)
        {
            Wait(() => player.Arrival.IsCompleted, $"{player} starts the game");
            for (var tries = 0; !player.IsHere; tries++)
            {
                var reason = player.Told.FirstOrDefault() ?? player.Arrival.Exception?.InnerException;
                Town.Note($"{player} reads: {reason?.Message.Split('\n')[0]}");
                if (tries == 3) throw new BrokenPromise($"When the harm ends, everybody finds back into his game.\n{player} reads {reason}");
                Begin(player);
            }
            if (!player.IsNew) continue;
            Wait(player.Do(() => player.Furnish(Town.Luck)), $"{player} is furnished");
            Ledger.Forget(player);
        }
    }

    /// <summary>It ends, however it does.</summary>
    public void Wait(Task task, string what) => Wait(() => task.IsCompleted, what);

    private void Wait(Func<bool> isOver, string what)
    {
        // Somebody may drive four races, one after the other.
        if (!Town.RunUntil(isOver, 400)) throw new BrokenPromise($"When the harm ends, nobody waits for ever.\n{what}, and it has no end.");
    }

    private static T Draw<T>(T[] choices, Func<T, int> weight, Random luck)
    {
        var at = luck.Next(choices.Sum(weight));
        return Array.Find(choices, choice => (at -= weight(choice)) < 0)!;
    }

    private sealed class BrokenPromise(string message) : Exception(message);
}
