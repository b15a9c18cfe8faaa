namespace QVX.Evenings;

/// <summary>Where duels are made and bet on.</summary>
internal static class Table
{
    public static IEnumerable<string> FindOpen(Evening evening) => evening.Town.Players
        .Where(player => evening.Ledger.IsInDuel(player)).Select(static player => $"{player} is still in a duel");
}
