using QVX.Cloud.Shared;
using Vantra;

namespace QVX.UI;

// The hall.
public sealed partial class ClubScreenPresenter
{
    private bool _isReadingChat, _wantsHistory;

    private static ClubChatService Chat => Services.Club.ClubChatService;

    /// <summary>The chat says more, or something else, than the hall shows.</summary>
    public bool CheckNewMessages() => Chat.NeedReloadMessages || Model.ClubHallModel.End < Chat.Messages.Count;

    /// <returns>Whether it got through.</returns>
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

    /// <summary>The newest message is seen.</summary>
    public void OnScrollDown()
    {
        if (!CheckNewMessages() && Chat.HasNewMessages) Chat.MarkReadLastMessage();
    }

    /// <summary>The oldest one is.</summary>
    public void OnScrollUp()
    {
        _wantsHistory = true;
        UpdateClubHallModel().Forget();
    }

    /// <summary>Brings the hall up to the chat, one step after the other: names of authors may have to be asked for.</summary>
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
                    MeetNewcomer(hall);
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

    /// <summary>No event tells who has joined, but he talks.</summary>
    private void MeetNewcomer(ClubHallModel hall)
    {
        if (hall.ChatMessages.LastOrDefault() is { } last && _members.Value?.Exists(member => member.Id == last.SenderId) == false) LoadMembers(_membersOf!);
    }

    private async Task LoadHistory(ClubHallModel hall)
    {
        (_wantsHistory, hall.IsLoadingHistory) = (false, hall.StartChatMessageIndex > 0);
        await hall.LoadHistory(Chat);
        hall.IsLoadingHistory = false;
    }
}
