/*
 * Waits for each player until their client shows the club's chat without duplicates, without lines
 * signed for another club and without gaps against the server's log, and otherwise reports the
 * violation that FindViolation names.
 */
namespace QVX.Simulation;

/// <summary>The clubs' chat, as their members see it.</summary>
internal static class ChatChecks
{
    public static IEnumerable<string> FindWrongMessages(SimulationRun run)
    {
        foreach (var player in run.World.Players)
            if (!run.World.WaitForEvent(() => FindViolation(run.World, player) is null)) yield return $"{player} {FindViolation(run.World, player)}";
    }

    private static string? FindViolation(SimulatedWorld world, Player player)
    {
        // Both are read in one call, so that the messages are compared with the club they were
        // read with.
        var (club, messages) = player.Do(static () => (Services.Club.CurrentClubDetails, Services.Club.ClubChatService.Messages.ToArray()));
        if (club is null) return null;
        var lines = messages.Select(static message => message.Text!).ToArray();
        var signed = messages.Where(message => world.Screen?.Profiles.Contains(message.Sender!) != true).Select(static message => message.Text!).ToArray(); // a player with screens types anything, also twice
        if (signed.GroupBy(static line => line).FirstOrDefault(static line => line.Count() > 1) is { } duplicate) return $"sees {duplicate.Count()} times: {duplicate.Key}";
        if (signed.FirstOrDefault(line => !line.StartsWith(Chat.Sign(club), StringComparison.Ordinal)) is { } misplaced) return $"is in {club.Tag}, and sees {misplaced}";
        // A club without a room counts as having sent nothing.
        var sent = world.Core.ChatLog.Read(chat => chat.Rooms.GetValueOrDefault(club.Tag)?.Select(static message => message.Text!).ToArray() ?? []);
        // Compares with all lines, including those that the signature checks leave out.
        return sent.Except(lines).FirstOrDefault() is { } missed ? $"does not see {missed}" : null;
    }
}
