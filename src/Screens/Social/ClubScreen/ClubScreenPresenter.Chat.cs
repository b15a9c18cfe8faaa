using QVX.Cloud.Shared;
using Vantra;

namespace QVX.UI;

// The hall, which shows the club's chat.
public sealed partial class ClubScreenPresenter
{
    private bool _isReadingChat, _wantsHistory;

    private static ClubChatService Chat => Services.Club.ClubChatService;

    /// <summary>Whether the chat has messages that the hall does not show yet, or was replaced.</summary>
    public bool CheckNewMessages() => Chat.NeedReloadMessages || Model.ClubHallModel.End < Chat.Messages.Count;

    /// <returns>Whether the message was sent.</returns>
    public static async Task<bool> SendMessage(string message)
    {
        if (!Services.Club.Exist)
        {
            InfoPopup.Open("lbl_club_gone");
            return false;
        }
        if ((await Chat.SendMessage(message).TryExecute()).IsSuccess) return true;
        InfoPopup.Open("lbl_club_unsent");
        return false;
    }

    /// <summary>Called when the newest message is visible; marks it as read.</summary>
    public void OnScrollDown()
    {
        if (!CheckNewMessages() && Chat.HasNewMessages) Chat.MarkReadLastMessage();
    }

    /// <summary>Called when the oldest message is visible; loads older ones.</summary>
    public void OnScrollUp()
    {
        _wantsHistory = true;
        UpdateClubHallModel().Forget();
    }

    /// <summary>Updates the hall from the chat, one step after the other, because the names of authors may have to be requested.</summary>
    private async Task UpdateClubHallModel()
    {
        if (_isReadingChat) return;
        _isReadingChat = true;
        var hall = Model.ClubHallModel;
        try
        {
            while (true)
            {
                if (CheckNewMessages())
                {
                    await hall.LoadNewMessages(Chat);
                    ReloadMembersForNewcomer(hall);
                }
                else if (_wantsHistory) await LoadHistory(hall);
                else break;
                Screens.ReportChange();
            }
        }
        finally
        {
            _isReadingChat = hall.IsLoadingHistory = false;
        }
    }

    /// <summary>Reloads the members when an unknown author writes, because no event tells who has joined.</summary>
    private void ReloadMembersForNewcomer(ClubHallModel hall)
    {
        if (hall.ChatMessages.LastOrDefault() is { } last && _members.Value?.Exists(member => member.Id == last.SenderId) == false) LoadMembers(_membersClub!);
    }

    private async Task LoadHistory(ClubHallModel hall)
    {
        (_wantsHistory, hall.IsLoadingHistory) = (false, hall.StartChatMessageIndex > 0);
        await hall.LoadHistory(Chat);
        hall.IsLoadingHistory = false;
    }
}
