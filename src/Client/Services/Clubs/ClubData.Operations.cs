using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Remote;

namespace QVX;

// What the player does with clubs. A failed operation may be retried.
public sealed partial class ClubData
{
    /// <returns>Null when the club stays as it was.</returns>
    public async Task<ClubDetails?> Update(string name, string description, string icon)
    {
        if (CurrentClubDetails is not { } club) return null;
        Log.Debug($"Updating club {club.Tag}");
        var answer = await Calls.UpdateClub(PlayerId, new() { Name = name, Tag = club.Tag, Description = description, Icon = icon });
        Log.Debug(answer.ClubDetails is { } updated ? $"Updated club {updated.Tag}" : "Update club failed");
        if (answer.ClubDetails is not null) CurrentClubDetails = answer.ClubDetails;
        return answer.ClubDetails;
    }

    public async Task<List<ClubMemberDetails>> GetClubMembers(string clubId) => (await Calls.FetchClubMembers(PlayerId, clubId)).Members ?? [];

    /// <returns>False when the player did not become a member; they may retry.</returns>
    public async Task<bool> JoinClub(string clubId)
    {
        if (Exist || !await TryJoinChat(clubId)) return false;
        var joined = await Calls.JoinClub(PlayerId, clubId).TryExecute();
        if (joined.Result?.ClubDetails is { } club) SetClub(club, joined.Result.ClubMemberDetails);
        else if (!await IsMemberAfterAll(clubId))
        {
            Log.Debug($"Join club {clubId} failed");
            await LeaveChat(clubId);
            return false;
        }
        ClubChatService.LoadMessages(); // only members read them
        OnJoinClub?.Invoke(CurrentClubDetails!.Tag);
        return true;
    }

    /// <summary>Removes a member. Only the club's owner may do so.</summary>
    /// <returns>Whether they are no longer a member, also after a lost answer or if they had already been removed.</returns>
    public async Task<bool> KickFromClub(string kickedPlayerId)
    {
        if (CurrentMemberDetails is not { Role: ClubRole.Owner } || CurrentClubDetails is not { Tag: var tag }) return false;
        var kicked = await Calls.KickFromClub(kickedPlayerId, clubOwnerId: PlayerId).TryExecute();
        return kicked.Result is { Success: true } || !(await GetClubMembers(tag)).Exists(member => member.Id == kickedPlayerId);
    }

    public async Task<bool> LeaveClub()
    {
        if (CurrentClubDetails is not { Tag: var tag }) return false;
        await ClubChatService.LeaveChat();
        var left = (await Calls.LeaveClub(PlayerId).TryExecute()).Result;
        if (left is not { Success: true } && await IsMemberAfterAll(tag))
        {
            Log.Debug("Leave club failed");
            await TryJoinChat(tag);
            return false;
        }
        OnLeaveClub?.Invoke(tag);
        if (left is { Success: true }) SetClub(null, left.ClubMemberDetails);
        return true;
    }

    /// <returns>Null when there is no new club.</returns>
    public async Task<ClubDetails?> CreateClub(string name, string tag, string description, string icon)
    {
        if (!await TryJoinChat(tag)) return null;
        var created = await Calls.CreateClub(PlayerId, new() { Name = name, Tag = tag, Description = description, Icon = icon }).TryExecute();
        if (created.Result?.ClubDetails is { } club) SetClub(club, created.Result.ClubMemberDetails);
        else if (!await IsMemberAfterAll(tag))
        {
            Log.Debug("Create club failed");
            await LeaveChat(tag);
            return null;
        }
        ClubChatService.LoadMessages();
        var founded = CurrentClubDetails!;
        Log.Debug($"Created club {founded.Name}");
        OnCreateClub?.Invoke(founded.Name);
        return founded;
    }

    /// <summary>Returns clubs with the text in their tag, followed by those with it in their name.</summary>
    public async Task<List<ClubDetails>> Search(string request)
    {
        var byName = Calls.SearchClub(PlayerId, request, null!);
        var byTag = Calls.SearchClub(PlayerId, null!, request);
        await Task.WhenAll(byName, byTag);
        return [.. (byTag.Result.ClubDetails ?? []).Concat(byName.Result.ClubDetails ?? []).DistinctBy(club => club.Tag)];
    }

    /// <summary>Returns all clubs, also full ones, starting with the best.</summary>
    public async Task<List<ClubDetails>> GetAllClubs() => (await Calls.SearchClub(PlayerId, "", "")).ClubDetails ?? [];

    public async Task<List<ClubDetails>> GetRecommendedClubs() => (await Calls.FetchRecommendedClubs(PlayerId)).ClubDetails ?? [];

    /// <summary>
    /// Reloads the player's club after a refusal or a lost answer, since the request may have succeeded all the same. Fails if the
    /// connection is still broken: the outcome is then unknown, and must not be reported as a refusal.
    /// </summary>
    private async Task<bool> IsMemberAfterAll(string tag)
    {
        await _load.Reload(PlayerId);
        return tag.Equals(CurrentClubDetails?.Tag, StringComparison.OrdinalIgnoreCase);
    }

    /// <returns>False for a refusal. Fails if the connection is broken, like <see cref="IsMemberAfterAll"/>.</returns>
    private async Task<bool> TryJoinChat(string tag)
    {
        try
        {
            await ClubChatService.JoinChat(tag);
            return true;
        }
        catch (Exception e) when (!e.IsReported())
        {
            Log.Debug(e.Message);
            return false;
        }
    }

    /// <summary>Leaves a chat room without its club. Its messages do not name their room and would appear in the next club's chat.</summary>
    private async Task LeaveChat(string tag)
    {
        await Services.Server.MethodExecutor.LeaveChat(PlayerId, tag).TryExecute();
        ClubChatService.LoadMessages();
    }
}
