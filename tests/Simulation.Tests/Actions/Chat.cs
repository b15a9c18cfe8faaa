using QVX.Cloud.Shared.Data.Club;

namespace QVX.Simulation;

internal static class Chat
{
    public static readonly ActionType[] Actions = [new("writes in the club's chat", 5, Send), new("clears the club's chat", 1, Clear)];

    /// <summary>Begins each message, so that it can be attributed to its club wherever it appears.</summary>
    public static string Sign(ClubDetails club) => $"{club.Tag} of {club.OwnerId}: ";

    /// <summary>Sends up to three messages in a row.</summary>
    private static async Task<bool?> Send(PlayerAction action)
    {
        for (var lines = 1 + action.Random.Next(3); lines > 0; lines--)
        {
            if (Services.Club.CurrentClubDetails is not { } club) return false;
            await Services.Club.ClubChatService.SendMessage(Sign(club) + action.Random.Next());
        }
        Services.Club.ClubChatService.MarkReadLastMessage();
        return true;
    }

    private static async Task<bool?> Clear(PlayerAction action)
    {
        if (!Clubs.IsOwner) return false;
        await Services.Server.MethodExecutor.DeleteChat(Services.User.Game.PlayerId, Services.Club.CurrentClubDetails!.Tag);
        Services.Club.ClubChatService.LoadMessages();
        return true;
    }
}
