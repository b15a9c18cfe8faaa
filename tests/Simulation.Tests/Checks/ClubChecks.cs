/*
 * Compares the clubs that the server keeps with what each client shows, and finds workshops and
 * ownerships whose holder is no longer a member.
 */
namespace QVX.Simulation;

internal static class ClubChecks
{
    public static IEnumerable<string> FindWrongMembers(SimulationRun run)
    {
        var world = run.World;
        foreach (var player in world.Players)
        {
            var clubs = world.Core.City.Read(city => city.Clubs.Where(club => club.Value.Members.Exists(member => member.Id == player.Id)).Select(static club => club.Key).ToArray());
            // Two clubs on the server are reported at once; a client that differs gets time to
            // catch up. Without a club both sides are null, and so equal.
            if (clubs.Length > 1) yield return $"{player} is in {string.Join(" and ", clubs)}";
            else if (!world.WaitForEvent(() => GetShownClub(player) == clubs.SingleOrDefault())) yield return $"{player} is in {clubs.SingleOrDefault() ?? "no club"}, and the client shows {GetShownClub(player) ?? "none"}";
        }
    }

    /// <summary>
    /// ToArray runs the query inside Read, not later when the caller enumerates the result.
    /// </summary>
    public static IEnumerable<string> FindWithoutOwner(SimulationRun run) => run.World.Core.City.Read(static city => city.Clubs.SelectMany(static club =>
    {
        bool IsMember(string? id) => club.Value.Members.Exists(member => member.Id == id);
        return club.Value.NftSlots.Where(slot => !IsMember(slot.InstallerId)).Select(_ => $"A workshop in {club.Key} belongs to no member")
            .Concat(club.Value.Details?.OwnerId is { } owner && !IsMember(owner) ? [$"{club.Key} has no owner"] : []);
    }).Order().ToArray());

    private static string? GetShownClub(Player player) => player.Do(static () => Services.Club.CurrentClubDetails?.Tag);
}
