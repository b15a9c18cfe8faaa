/*
 * Holds the rules that a simulation run is tested against, each as a text to print and a function
 * that searches for breaches. The function receives the whole run and returns descriptions of what
 * is wrong, so an empty sequence means that the rule holds. Some entries hand over to the check
 * classes, others read what the run's actions and the players' connections have recorded. Looking
 * for breaches can itself change the world: the last idle rule restarts the server, so the
 * position of an entry decides which state it sees.
 */
namespace QVX.Simulation;

/// <param name="Description">The rule that must hold, as printed when it is violated.</param>
/// <param name="FindViolations">Returns what violates it now.</param>
internal sealed record Invariant(string Description, Func<SimulationRun, IEnumerable<string>> FindViolations);

/// <summary>All rules that must hold, whatever went wrong before. The checks are in the Checks folder.</summary>
internal static class Invariants
{
    /// <summary>Checked after each step, once the players have received their responses.</summary>
    public static readonly Invariant[] Always =
    [
        new("A player always returns to their own profile.", ProfileChecks.FindWrongSignIns),
        new("A game says so when its player continues on another device.", ProfileChecks.FindUnnotifiedDevices),
        new("Every refusal comes with a readable reason.", ErrorChecks.FindUnreadable),
        new("Every call that a page sends in vain is explained on screen.", ErrorChecks.FindUnexplained),
        new("A press on a button has an effect.", static run => run.Actions.Select(static action => action.DeadButton).OfType<string>()),
        new("A race is judged by the car that was driven.", static run => run.Actions.Select(static action => action.WrongTime).OfType<string>()),
        new("Nothing is bought by accident.", static run => run.World.Players.SelectMany(static player => player.Line.AccidentalPurchases)),
        new("A game gives up a stake only after asking.", static run => run.World.Players.SelectMany(static player => player.Line.UnaskedForfeits)),
        new("Every change of a player's belongings has a known cause.", static run => run.Ledger.Close(run.Actions, run.HadFaults)),
        new("What one player loses in duels, another wins.", DuelStakes.FindImbalance),
        new("Nobody waits for a duel that is over.", DuelStakes.FindWaiting),
        new("A duel takes place for both players or for neither.", DuelStakes.FindWronglyFailed),
        new("The leaderboards show the players' current scores.", LeaderboardChecks.Compare),
        new("The client's clock shows the back end's time.", StateChecks.CompareClocks),
        new("Client and back end agree on the player's state.", StateChecks.Compare),
        new("The client shows the player's current missions.", LimitChecks.FindWrongMissions),
        new("Missions count only what has happened.", LimitChecks.FindExcessProgress),
        new("Purchase limits are kept.", LimitChecks.FindExcessPurchases),
        new("A player is in one club at most, and the client shows it.", ClubChecks.FindWrongMembers),
        new("A club has an owner, and its workshops belong to its members.", ClubChecks.FindWithoutOwner),
        new("A chat message appears once, and only in its own club.", ChatChecks.FindWrongMessages),
        new("A car has one job at most, and is in one bay for it.", WorkshopChecks.Count),
        new("Client and back end agree on the cars' bays.", WorkshopChecks.Compare),
        new("A job that has ended takes effect.", WorkshopChecks.FindUndone),
        new("Without faults, no error is logged.", ErrorChecks.FindLogged),
        new("The currency display shows what the player has.", PageChecks.FindWrongAmounts),
        new("Repainting a page does not change what it says.", PageChecks.CompareRepainted),
        new("Reloading the player does not change what a page says.", PageChecks.CompareReloaded),
    ];

    /// <summary>Checked when no player has done anything for a while.</summary>
    public static readonly Invariant[] WhenIdle =
    [
        new("No player can read the state of another.", ProfileChecks.FindForeignReaders),
        new("Every duel ends.", DuelStakes.FindEndlessDuels),
        new("Escape leads back to the first page.", NavigationChecks.FindDeadEnds),
        new("Every payment with real money is answered.", Store.FindUnanswered),
        new("A restart changes nothing.", static run =>
        {
            // The restart is a real one and happens as soon as the function is called, before its
            // result is enumerated. A rule added below this one would be checked against the
            // restarted server, and players may need to be brought back before they act again.
            run.World.RestartServer();
            // Lets simulated time pass, so that what follows from the restart can happen before
            // the ledger is closed. Without it, the comparison would be made at the moment of the
            // restart.
            run.World.Run(1);
            // The same ledger check as for belongings above, but with no actions and no faults to
            // account for a difference. If a player had 500 coins before the restart and 450 after
            // it, nothing passed here could explain the missing 50.
            return run.Ledger.Close([], hadFaults: false);
        }),
    ];
}
