namespace QVX.Simulation;

/// <param name="Description">What players rely on.</param>
/// <param name="FindViolations">What contradicts it now.</param>
internal sealed record Promise(string Description, Func<Evening, IEnumerable<string>> FindViolations);

/// <summary>The list of all that must hold, whatever went wrong before. How each is looked at stands in a file of its own.</summary>
internal static class Promises
{
    /// <summary>After each step, when the players have got their answers.</summary>
    public static readonly Promise[] Always =
    [
        new("Whoever comes back finds his own game.", Homes.FindStrays),
        new("Whoever plays elsewhere reads it where he has played before.", Homes.FindUntold),
        new("Whoever is told no can read why.", Errors.FindMute),
        new("Whose press was in vain has read why.", Errors.FindUnexplained),
        new("Nothing comes or goes without its reason.", static run => run.Ledger.Close(run.Deeds, run.IsHarmed)),
        new("What one has lost in duels another has won.", Table.Weigh),
        new("Whose duel is over does not wait for it.", Table.FindWaiting),
        new("The boards show what a player has.", Standings.Compare),
        new("Game and back end hold the same player.", Copies.Compare),
        new("A player sees the missions that he has.", Day.CompareMissions),
        new("What may be bought so often is bought no oftener.", Day.CountPurchases),
        new("A player is in one club, and his game shows it.", ClubBook.CompareMembers),
        new("A club has an owner, and what stands in it belongs to its members.", ClubBook.FindNobodys),
        new("A line of the chat stands there once, and in its own club's room.", Rooms.Read),
        new("A car has one job, and stands in one bay.", Bays.Count),
        new("Game and back end show the same bays.", Bays.Compare),
        new("A job that has ended is done.", Bays.FindUndone),
        new("When nothing goes wrong, no error is logged.", Errors.Read),
        new("A purse shows what is in it.", Pages.ComparePurse),
        new("A page says what it says painted anew.", Pages.ComparePainted),
        new("A page says what it says after its player was read anew.", Pages.CompareRead),
    ];

    /// <summary>When nobody has done anything for a while.</summary>
    public static readonly Promise[] AtRest =
    [
        new("Nobody sees another's game.", Homes.FindSpies),
        new("Every duel comes to its end.", Table.FindOpen),
        new("Escape leads home at last.", Way.GoHome),
        new("Whoever has paid with money hears what became of it.", Store.FindUnanswered),
        new("A restart changes nothing.", static run =>
        {
            run.Town.RestartServer();
            run.Town.Run(1);
            return run.Ledger.Close([], isHarmed: false);
        }),
    ];
}
