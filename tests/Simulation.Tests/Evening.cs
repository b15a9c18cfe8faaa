namespace QVX.Simulation;

/// <summary>One simulation run. From a seed, it picks what players do and what goes wrong, and checks that the invariants hold all the same.</summary>
internal sealed class Evening
{
    /// <summary>The actions of players without screens. Each class in Actions begins with a list of its own.</summary>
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

    /// <summary>The current step; 0 before the first.</summary>
    public int Step { get; private set; }

    public Town Town { get; }
    public Ledger Ledger { get; }

    /// <summary>Actions since the invariants were last checked.</summary>
    public IReadOnlyCollection<Deed> Deeds { get; private set; } = [];

    /// <summary>Whether faults occurred since then. A refused action may have been carried out all the same.</summary>
    public bool IsHarmed { get; private set; }

    /// <summary>Runs the steps, up to the first violation of an invariant.</summary>
    /// <param name="steps">A step draws the same random numbers whichever others are run.</param>
    /// <returns>The invariant that was violated, and how; null when all of them held.</returns>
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
            return $"{Worker.Broken}{Step}: The simulation itself failed with {e.GetType().Name}.\n{e}";
        }
    }

    private void Check(Promise[] invariants)
    {
        foreach (var invariant in invariants)
            if (invariant.FindViolations(this).FirstOrDefault() is { } violation) throw new InvariantViolation($"{invariant.Description}\n{violation}");
    }

    private void Idle()
    {
        Town.Note("all players are idle");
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
        if (Town.Harm.IsOn) return; // the invariants are checked when the faults end
        SettleAndCheck();
        (Deeds, IsHarmed) = ([], false);
    }

    /// <summary>Waits for calls in progress and checks the invariants, with no faults active.</summary>
    private void SettleAndCheck()
    {
        if (Deeds.Any(static action => action.IsCutOff)) Town.Run(7, frame: 1); // a game that is still running on another device retries lost calls for this long
        Town.RunUntil(() => Town.CallsOnTheirWay == 0, 70);
        ReturnPlayers();
        // Calls from before a restart may have been processed after the new game loaded its data. Purchases and clubs send no events, so it reloads.
        foreach (var player in Town.Players.Where(player => Deeds.Any(action => action.Player == player && action.IsCutOff)))
            Wait(player.Do(static () => Services.User.ReloadUser()), $"{player} reloads");
        Check(Promises.Always);
    }

    private void RunActions(int step, Random random)
    {
        if (random.Next(5) == 0 && !Town.Harm.IsOn) Town.Harm.Begin(random);
        // The same button cannot be pressed twice at once: its page is blocked during the call.
        Deed[] actions = [.. Enumerable.Range(0, random.Next(4) == 0 ? 2 : 1).Select(_ => PickAction(random)).Where(static action => action.Player is { IsHere: true, IsNew: false }).DistinctBy(static action => action.ToString())];
        if (actions is [{ Player: ScreenPlayer }, { Player: ScreenPlayer }]) actions = actions[..1]; // a player with screens does one thing at a time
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
            Town.Note($"   {action}: {(action.Task.Exception?.InnerException is { } error ? error.Message.Split('\n')[0] : action.Outcome switch { true => "done", false => "not done", null => "outcome unknown" })}");
        }
    }

    /// <summary>Picks the player with screens more often, whose actions are smaller.</summary>
    private Deed PickAction(Random random)
    {
        var player = Town.Screen is { } screen && random.Next(2) == 0 ? screen : Town.Players[random.Next(Town.Players.Count)];
        return new(player, PickWeighted(player == Town.Screen ? Presses.Choices : ActionTypes, static choice => choice.Weight, random), new(random.Next())) { IsHarmed = Town.Harm.IsOn };
    }

    private void RunExternalAction(Turn turn, Player player)
    {
        if (player == Town.Screen || !turn.Run(Town, player)) return; // a player with screens does the same on the game's own pages
        Town.Note($"{player} {turn}");
        StartGame(player);
    }

    private void StartGame(Player player)
    {
        if (Town.IsInsideTheGame) Town.RestartServer();
        else player.Begin();
        Wait(() => player.Arrival.IsCompleted, $"{player} starts the game");
    }

    /// <summary>Restarts the games that have ended with an error message, as the message's button does, and sets up new profiles.</summary>
    private void ReturnPlayers()
    {
        if (Town.Screen is { } screen) Wait(screen.Do(screen.Recover), $"{screen} recovers from an error message");
        foreach (var player in Town.Players)
        {
            Wait(() => player.Arrival.IsCompleted, $"{player} starts the game");
            for (var tries = 0; !player.IsHere; tries++)
            {
                var reason = player.Told.FirstOrDefault() ?? player.Arrival.Exception?.InnerException;
                Town.Note($"{player} is shown: {reason?.Message.Split('\n')[0]}");
                if (tries == 3) throw new InvariantViolation($"When the faults end, all players can play again.\n{player} is shown {reason}");
                StartGame(player);
            }
            if (!player.IsNew) continue;
            Wait(player.Do(() => player.Furnish(Town.Luck)), $"{player} is set up");
            Ledger.Forget(player);
        }
    }

    /// <summary>Waits until a task has ended, successfully or not.</summary>
    public void Wait(Task task, string what) => Wait(() => task.IsCompleted, what);

    private void Wait(Func<bool> isOver, string what)
    {
        const int Limit = 400; // a player may drive four races in a row
        if (Town.RunUntil(isOver, Limit)) return;
        if (Town.Harm.IsOn)
        {
            Town.Harm.Heal(); // a disk that stays full for several actions can block each of them
            if (Town.RunUntil(isOver, Limit)) return;
        }
        throw new InvariantViolation($"When the faults end, nothing hangs.\n{what}, and it never ends.");
    }

    private static T PickWeighted<T>(T[] choices, Func<T, int> weight, Random random)
    {
        var at = random.Next(choices.Sum(weight));
        return Array.Find(choices, choice => (at -= weight(choice)) < 0)!;
    }

    private sealed class InvariantViolation(string message) : Exception(message);
}
