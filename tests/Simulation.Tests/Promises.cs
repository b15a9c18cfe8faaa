namespace QVX.Simulation;

/// <param name="Description">The rule that must hold, as printed when it is violated.</param>
/// <param name="FindViolations">Returns what violates it now.</param>
internal sealed record Promise(string Description, Func<Evening, IEnumerable<string>> FindViolations);

/// <summary>All rules that must hold, whatever went wrong before. The checks are in the Checks folder.</summary>
internal static class Promises
{
    /// <summary>Checked after each step, once the players have received their responses.</summary>
    public static readonly Promise[] Always =
    [
        new("A player always returns to their own profile.", Homes.FindStrays),
        new("A game says so when its player continues on another device.", Homes.FindUntold),
        new("Every refusal comes with a readable reason.", Errors.FindMute),
        new("Every call that a page sends in vain is explained on screen.", Errors.FindUnexplained),
        new("Every change of a player's belongings has a known cause.", static run => run.Ledger.Close(run.Deeds, run.IsHarmed)),
        new("What one player loses in duels, another wins.", Table.Weigh),
        new("Nobody waits for a duel that is over.", Table.FindWaiting),
        new("The leaderboards show the players' current scores.", Standings.Compare),
        new("Client and back end agree on the player's state.", Copies.Compare),
        new("The client shows the player's current missions.", Day.CompareMissions),
        new("Purchase limits are kept.", Day.CountPurchases),
        new("A player is in one club at most, and the client shows it.", ClubBook.CompareMembers),
        new("A club has an owner, and its workshops belong to its members.", ClubBook.FindNobodys),
        new("A chat message appears once, and only in its own club.", Rooms.Read),
        new("A car has one job at most, and is in one bay for it.", Bays.Count),
        new("Client and back end agree on the cars' bays.", Bays.Compare),
        new("A job that has ended takes effect.", Bays.FindUndone),
        new("Without faults, no error is logged.", Errors.Read),
        new("The currency display shows what the player has.", Pages.ComparePurse),
        new("Repainting a page does not change what it says.", Pages.ComparePainted),
        new("Reloading the player does not change what a page says.", Pages.CompareRead),
    ];

    /// <summary>Checked when no player has done anything for a while.</summary>
    public static readonly Promise[] AtRest =
    [
        new("No player can read the state of another.", Homes.FindSpies),
        new("Every duel ends.", Table.FindOpen),
        new("Escape leads back to the first page.", Way.GoHome),
        new("Every payment with real money is answered.", Store.FindUnanswered),
        new("A restart changes nothing.", static run =>
        {
            run.Town.RestartServer();
            run.Town.Run(1);
            return run.Ledger.Close([], hadFaults: false);
        }),
    ];
}
