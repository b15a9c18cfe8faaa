/*
 * Compares the chat that each player's game shows with what the back end keeps for his club, and
 * reports the first difference that is still there after waiting. A player without a club passes.
 */
namespace QVX.Evenings;

/// <summary>The clubs' chat, as their members see it.</summary>
internal static class Rooms
{
    public static IEnumerable<string> Read(Evening evening)
    {
        foreach (var player in evening.Town.Players)
            if (!evening.Town.RunUntil(() => Find(evening.Town, player) is null, 40)) yield return $"{player} {Find(evening.Town, player)}"; // what got lost on its way is sent again
    }

    private static string? Find(Town town, Player player)
    {
        // Both are read in one call, so that the lines belong to the club they are checked
        // against.
        var (club, lines) = player.Do(static () => (Services.Club.CurrentClubDetails, Services.Club.ClubChatService.Messages.Select(static message => message.Text!).ToArray()));
        if (club is null) return null;
        if (lines.GroupBy(static line => line).FirstOrDefault(static line => line.Count() > 1) is { } twice) return $"reads {twice.Count()} times: {twice.Key}";
        if (lines.FirstOrDefault(line => !line.StartsWith(Chat.Sign(club), StringComparison.Ordinal)) is { } foreign) return $"is in {club.Tag}, and reads {foreign}";
        // A club without a room yet counts as one where nothing was said.
        var said = town.Core.Talk.Read(chat => chat.Rooms.GetValueOrDefault(club.Tag)?.Select(static message => message.Text!).ToArray() ?? []);
        return said.Except(lines).FirstOrDefault() is { } missed ? $"does not read {missed}" : null;
    }
}
