namespace QVX.Simulation;

/// <summary>One seed: who does what, what goes wrong meanwhile, and what must hold all the same.</summary>
internal sealed class Evening
{
    /// <summary>All that players do. Each family begins with the list of its deeds.</summary>
    private static readonly Choice[] ActionTypes =
    [
        .. Races.Choices, .. Duels.Choices, .. Missions.Choices,
        .. Garage.Choices, .. Workshops.Choices,
        .. Shop.Choices, .. Store.Choices,
        .. Clubs.Choices, .. Chat.Choices,
        .. Accounts.Choices, .. Questions.Choices,
    ];

    public Evening(int seed, bool includesGameLogs = false)
    {
        (Seed, Town) = (seed, new(seed) { TellsLogs = includesGameLogs });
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
            foreach (var player in Town.Players) StartGame(player);
            ReturnPlayers();
            Check(Promises.Always);
            foreach (var step in steps)
            {
                Step = step;
                Town.Luck = new(unchecked((Seed * 16777619) ^ step));
                RunStep(step);
                if (Town.Luck.Next(60) == 0) Idle();
            }
            Idle();
            return null;
        }
        catch (InvariantViolation e)
        {
            return $"{Worker.Broken}{Step}: {e.Message}";
        }
        catch (Exception e)
        {
            return $"{Worker.Broken}{Step}: The evening itself fails with {e.GetType().Name}.\n{e}";
        }
    }

    private void Check(Promise[] invariants)
    {
        foreach (var invariant in invariants)
            if (invariant.FindViolations(this).FirstOrDefault() is { } violation) throw new InvariantViolation($"{invariant.Description}\n{violation}");
    }

    private void Idle()
    {
        Town.Note("all rest");
        if (Town.Harm.IsOn)
        {
            Town.Harm.Heal();
            SettleAndCheck();
        }
        (Deeds, IsHarmed) = ([], false);
        Town.Run(400, frame: 1);
        ReturnPlayers();
        Check(Promises.AtRest);
        ReturnPlayers();
        Check(Promises.Always);
    }

    private void RunStep(int step)
    {
        var random = Town.Luck;
        switch (random.Next(30))
        {
            case 0: Town.Harm.PutClock(random); break;
            case 1: Town.RestartServer(); break;
            case 2 or 3: RunExternalAction(PickWeighted(Accounts.Turns, static turn => turn.Weight, random), Town.Players[random.Next(Town.Players.Count)]); break;
            case 4 when random.Next(4) == 0 && !Town.Harm.IsOn: Town.Harm.DamageFile(random); break;
            default: RunActions(step, random); break;
        }
        Town.Run(.5);
        if (Town.Harm.IsOn) return; // what must hold is looked at when it ends
        SettleAndCheck();
        (Deeds, IsHarmed) = ([], false);
    }

    /// <summary>Nothing goes wrong any more.</summary>
    private void SettleAndCheck()
    {
        if (Deeds.Any(static action => action.IsCutOff)) Town.Run(7, frame: 1); // so long a game that goes on elsewhere sends again what went astray
        Town.RunUntil(() => Town.CallsOnTheirWay == 0, 70);
        ReturnPlayers();
        // What his last game had sent may have been done after this one had asked. No event tells of a purchase or a club: he sees it when he is read anew.
        foreach (var player in Town.Players.Where(player => Deeds.Any(action => action.Player == player && action.IsCutOff)))
            Wait(player.Do(static () => Services.User.ReloadUser()), $"{player} is read anew");
        Check(Promises.Always);
    }

    private void RunActions(int step, Random random)
    {
        if (random.Next(5) == 0 && !Town.Harm.IsOn) Town.Harm.Begin(random);
        // Nobody presses the same button twice at once: the page is shut while it waits.
        Deed[] actions = [.. Enumerable.Range(0, random.Next(4) == 0 ? 2 : 1).Select(_ => PickAction(random)).Where(static action => action.Player is { IsHere: true, IsNew: false }).DistinctBy(static action => action.ToString())];
        if (actions is [{ Player: ScreenPlayer }, { Player: ScreenPlayer }]) actions = actions[..1]; // he has one hand
        (Deeds, IsHarmed) = ([.. Deeds, .. actions], IsHarmed || Town.Harm.IsOn);
        foreach (var action in actions)
        {
            Town.Note($"{step}. {action}");
            action.Begin();
        }
        if (random.Next(20) == 0 && actions is [var first, ..])
        {
            IsHarmed = true;
            Town.Run(random.Next(20) * .1);
            RunExternalAction(PickWeighted(Accounts.Turns, static turn => turn.Weight, random), first.Player);
        }
        Town.RunUntil(() => Array.TrueForAll(actions, static action => action.IsOver), 20);
        Town.Harm.Pass();
        foreach (var action in actions)
        {
            Wait(() => action.IsOver, $"{action}");
            Town.Note($"   {action}: {(action.Task.Exception?.InnerException is { } error ? error.Message.Split('\n')[0] : action.Outcome switch { true => "done", false => "no", null => "he cannot know" })}");
        }
    }

    /// <summary>Whoever has screens does small things, and so more of them.</summary>
    private Deed PickAction(Random random)
    {
        var player = Town.Screen is { } screen && random.Next(2) == 0 ? screen : Town.Players[random.Next(Town.Players.Count)];
        return new(player, PickWeighted(player == Town.Screen ? Presses.Choices : ActionTypes, static choice => choice.Weight, random), new(random.Next())) { IsHarmed = Town.Harm.IsOn };
    }

    private void RunExternalAction(Turn turn, Player player)
    {
        if (player == Town.Screen || !turn.Run(Town, player)) return; // his own pages lead there
        Town.Note($"{player} {turn}");
        StartGame(player);
    }

    private void StartGame(Player player)
    {
        if (Town.IsInsideTheGame) Town.RestartServer();
        else player.Begin();
        Wait(() => player.Arrival.IsCompleted, $"{player} starts the game");
    }

    /// <summary>Whoever reads that something has ended his game starts it again, as the message's button does.</summary>
    private void ReturnPlayers()
    {
        if (Town.Screen is { } screen) Wait(screen.Do(screen.Recover), $"{screen} does what the message says");
        foreach (var player in Town.Players)
        {
            Wait(() => player.Arrival.IsCompleted, $"{player} starts the game");
            for (var tries = 0; !player.IsHere; tries++)
            {
                var reason = player.Told.FirstOrDefault() ?? player.Arrival.Exception?.InnerException;
                Town.Note($"{player} reads: {reason?.Message.Split('\n')[0]}");
                if (tries == 3) throw new InvariantViolation($"When the harm ends, everybody finds back into his game.\n{player} reads {reason}");
                StartGame(player);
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
        if (!Town.RunUntil(isOver, 400)) throw new InvariantViolation($"When the harm ends, nobody waits for ever.\n{what}, and it has no end.");
    }

    private static T PickWeighted<T>(T[] choices, Func<T, int> weight, Random random)
    {
        var at = random.Next(choices.Sum(weight));
        return Array.Find(choices, choice => (at -= weight(choice)) < 0)!;
    }

    private sealed class InvariantViolation(string message) : Exception(message);
}
