namespace QVX.Simulation;

/// <summary>One simulation run. From a seed, it picks what players do and what goes wrong, and checks that the invariants hold all the same.</summary>
internal sealed class SimulationRun
{
    /// <summary>The actions of players without screens. Each class in Actions begins with a list of its own.</summary>
    private static readonly ActionType[] ActionTypes =
    [
        .. Races.Actions, .. Duels.Actions, .. Missions.Actions,
        .. Garage.Actions, .. Workshops.Actions,
        .. Shop.Actions, .. Store.Actions,
        .. Clubs.Actions, .. Chat.Actions,
        .. Accounts.Actions, .. DirectRequests.Actions,
    ];

    public SimulationRun(int seed, bool includesGameLogs = false)
    {
        (Seed, World) = (seed, new(seed) { IncludesGameLogs = includesGameLogs });
        Ledger = new(World);
    }

    public int Seed { get; }

    /// <summary>The current step; 0 before the first.</summary>
    public int Step { get; private set; }

    public SimulatedWorld World { get; }
    public Ledger Ledger { get; }

    /// <summary>Actions since the invariants were last checked.</summary>
    public IReadOnlyCollection<PlayerAction> Actions { get; private set; } = [];

    /// <summary>Whether faults occurred since then. A refused action may have been carried out all the same.</summary>
    public bool HadFaults { get; private set; }

    /// <summary>Runs the steps, up to the first violation of an invariant.</summary>
    /// <param name="steps">A step draws the same random numbers whichever others are run.</param>
    /// <returns>The invariant that was violated, and how; null when all of them held.</returns>
    public string? Play(IEnumerable<int> steps)
    {
        try
        {
            World.Random = new(Seed);
            foreach (var player in World.Players) StartGame(player);
            ReturnPlayers();
            Check(Invariants.Always);
            foreach (var step in steps)
            {
                Step = step;
                World.Random = new(unchecked((Seed * 16777619) ^ step));
                RunStep(step);
                if (World.Random.Next(60) == 0) Idle();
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

    private void Check(Invariant[] invariants)
    {
        foreach (var invariant in invariants)
            if (invariant.FindViolations(this).FirstOrDefault() is { } violation) throw new InvariantViolation($"{invariant.Description}\n{violation}");
    }

    private void Idle()
    {
        World.Log("all players are idle");
        if (World.Faults.IsOn)
        {
            World.Faults.EndFaults();
            SettleAndCheck();
        }
        (Actions, HadFaults) = ([], false);
        World.Run(400, frame: 1);
        ReturnPlayers();
        Check(Invariants.WhenIdle);
        ReturnPlayers();
        Check(Invariants.Always);
    }

    private void RunStep(int step)
    {
        var random = World.Random;
        switch (random.Next(30))
        {
            case 0: World.Faults.PutClock(random); break;
            case 1: World.RestartServer(); break;
            case 2 or 3: RunExternalAction(PickWeighted(Accounts.Turns, static turn => turn.Weight, random), World.Players[random.Next(World.Players.Count)]); break;
            case 4 when random.Next(4) == 0 && !World.Faults.IsOn: World.Faults.DamageFile(random); break;
            default: RunActions(step, random); break;
        }
        World.Run(.5);
        if (World.Faults.IsOn) return; // the invariants are checked when the faults end
        SettleAndCheck();
        (Actions, HadFaults) = ([], false);
    }

    /// <summary>Waits for calls in progress and checks the invariants, with no faults active.</summary>
    private void SettleAndCheck()
    {
        if (Actions.Any(static action => action.IsInterrupted)) World.Run(7, frame: 1); // a game that is still running on another device retries lost calls for this long
        World.RunUntil(() => !Actions.Any(static action => action.IsInterrupted && !action.Task.IsCompleted && action.Player.OtherDevice is { IsRunning: true }), 40); // it may still be buying something there
        World.RunUntil(() => World.CallsInProgress == 0, 70);
        ReturnPlayers();
        // A game that the player left while signing in to an account may have done so after the next one had started. That one is told with its next command.
        if (World.Players.FindAll(player => Actions.Any(action => action.Player == player && action.IsInterrupted && Accounts.Actions.Contains(action.Type))) is { Count: > 0 } returning)
        {
            foreach (var player in returning) Wait(player.SendDummyCommand(), $"{player} executes a command");
            World.Run(3);
            ReturnPlayers();
        }
        // Calls from before a restart may have been processed after the new game loaded its data. Purchases and clubs send no events, so it reloads.
        foreach (var player in World.Players.Where(player => Actions.Any(action => action.Player == player && action.IsInterrupted)))
            Wait(player.Do(static () => Services.User.ReloadUser()), $"{player} reloads");
        Check(Invariants.Always);
    }

    private void RunActions(int step, Random random)
    {
        if (random.Next(5) == 0 && !World.Faults.IsOn) World.Faults.StartRandomFault(random);
        // Players without screens do nothing twice at once. The one with screens presses again while calls are in progress: see ScreenActions.
        PlayerAction[] actions = [.. Enumerable.Range(0, random.Next(4) == 0 ? 2 : 1).Select(_ => PickAction(random)).Where(static action => action.Player is { CanPlay: true, NeedsSetUp: false }).DistinctBy(static action => action.ToString())];
        if (actions is [{ Player: ScreenPlayer }, { Player: ScreenPlayer }]) actions = actions[..1]; // a player with screens does one thing at a time
        (Actions, HadFaults) = ([.. Actions, .. actions], HadFaults || World.Faults.IsOn);
        foreach (var action in actions)
        {
            World.Log($"{step}. {action}");
            action.Begin();
        }
        if (random.Next(20) == 0 && actions is [var first, ..])
        {
            HadFaults = true;
            World.Run(random.Next(20) * .1);
            if (random.Next(2) == 0) first.Player.Line.HoldAnswers(TimeSpan.FromSeconds(5)); // they arrive when the player has already left the device
            RunExternalAction(PickWeighted(Accounts.Turns, static turn => turn.Weight, random), first.Player);
        }
        if (!World.RunUntil(() => Array.TrueForAll(actions, static action => action.IsOver), 20) && World.Faults.IsOn) World.Faults.EndFaults(); // while the disk is full, some never end
        else World.Faults.CountAction();
        foreach (var action in actions)
        {
            Wait(() => action.IsOver, $"{action}");
            World.Log($"   {action}: {(action.Task.Exception?.InnerException is { } error ? error.Message.Split('\n')[0] : action.Outcome switch { true => "done", false => "not done", null => "outcome unknown" })}");
        }
    }

    /// <summary>Picks the player with screens more often, whose actions are smaller.</summary>
    private PlayerAction PickAction(Random random)
    {
        var player = World.Screen is { } screen && random.Next(2) == 0 ? screen : World.Players[random.Next(World.Players.Count)];
        var isDayEnding = World.Clock.Now.TimeOfDay > TimeSpan.FromDays(1) - TimeSpan.FromSeconds(5); // rewards expire with it
        var isRivalWanted = World.Players.Exists(other => other != player && World.Time - other.LastSearch < TimeSpan.FromSeconds(5));
        var types = player == World.Screen ? ScreenActions.Actions : isDayEnding && random.Next(2) == 0 ? Missions.Actions : isRivalWanted && random.Next(4) == 0 ? Duels.Actions : ActionTypes;
        return new(player, PickWeighted(types, static choice => choice.Weight, random), new(random.Next())) { HasFaults = World.Faults.IsOn };
    }

    private void RunExternalAction(Turn turn, Player player)
    {
        if (player == World.Screen || !turn.Run(World, player)) return; // a player with screens does the same on the game's own pages
        World.Log($"{player} {turn}");
        StartGame(player);
    }

    private void StartGame(Player player)
    {
        if (World.IsBackEndEmbedded) World.RestartServer();
        else player.StartGame();
        Wait(() => player.Startup.IsCompleted, $"{player} starts the game");
    }

    /// <summary>Restarts the games that have ended with an error message, as the message's button does, and sets up new profiles.</summary>
    private void ReturnPlayers()
    {
        if (World.Screen is { } screen) Wait(screen.Do(screen.Recover), $"{screen} recovers from an error message");
        foreach (var player in World.Players)
        {
            Wait(() => player.Startup.IsCompleted, $"{player} starts the game");
            for (var tries = 0; !player.CanPlay; tries++)
            {
                var reason = player.FatalErrors.FirstOrDefault() ?? player.Startup.Exception?.InnerException;
                World.Log($"{player} is shown: {reason?.Message.Split('\n')[0]}");
                // Signing in to an account brings the player back, also when the answer comes late.
                if (reason?.Message == SessionErrors.AnotherSession && !Actions.Any(action => action.Player == player && Accounts.Actions.Contains(action.Type))) throw new InvariantViolation($"A game only says that its player continues on another device if they do.\n{player} does not");
                if (tries == 3) throw new InvariantViolation($"When the faults end, all players can play again.\n{player} is shown {reason}");
                if (World.Random.Next(2) == 0) World.Run(4); // the player reads the message, while a duel continues behind it
                StartGame(player);
            }
            if (!player.NeedsSetUp) continue;
            Wait(player.Do(() => player.SetUp(World.Random)), $"{player} is set up");
            Ledger.Forget(player);
        }
    }

    /// <summary>Waits until a task has ended, successfully or not.</summary>
    public void Wait(Task task, string what) => Wait(() => task.IsCompleted, what);

    private void Wait(Func<bool> isOver, string what)
    {
        const int Limit = 400; // a player may drive four races in a row
        if (World.RunUntil(isOver, Limit)) return;
        if (World.Faults.IsOn)
        {
            World.Faults.EndFaults(); // a disk that stays full for several actions can block each of them
            if (World.RunUntil(isOver, Limit)) return;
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
