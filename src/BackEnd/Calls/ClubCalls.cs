using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Data.Club.Call;

namespace QVX.BackEnd;

internal sealed class AnswerFetchPlayerClub : IAnswer<PlayerRequest, FetchPlayerClubCall, FetchPlayerClubCallResult>
{
    public FetchPlayerClubCallResult Answer(PlayerRequest request, FetchPlayerClubCall call) => request.Core.Clubs.Read(clubs =>
        clubs.FindTagOf(request.PlayerId) is { } tag ? new FetchPlayerClubCallResult(clubs.GetDetails(tag), clubs.FindMembership(request.PlayerId))
        : new(null, clubs.FindCooldownStart(request.PlayerId) is { } left ? new ClubMemberDetails(request.PlayerId, ClubRole.None) { LeaveAt = left } : null));
}

internal sealed class AnswerFetchClubMembers : IAnswer<PlayerRequest, FetchClubMembersCall, FetchClubMembersCallResult>
{
    public FetchClubMembersCallResult Answer(PlayerRequest request, FetchClubMembersCall call) =>
        new(request.Core.Clubs.Read(clubs => clubs.Exists(call.ClubId) ? clubs.GetMembers(call.ClubId!) : []));
}

internal sealed class AnswerFetchRecommendedClubs : IAnswer<PlayerRequest, FetchRecommendedClubsCall, FetchRecommendedClubsCallResult>
{
    public FetchRecommendedClubsCallResult Answer(PlayerRequest request, FetchRecommendedClubsCall call) => new(request.Core.Clubs.Recommend());
}

internal sealed class AnswerSearchClub : IAnswer<PlayerRequest, SearchClubCall, SearchClubCallResult>
{
    public SearchClubCallResult Answer(PlayerRequest request, SearchClubCall call) => new(request.Core.Clubs.Search(call.ClubName, call.ClubTag));
}

internal sealed class AnswerCreateClub : IAnswer<PlayerRequest, CreateClubCall, CreateClubCallResult>
{
    public CreateClubCallResult Answer(PlayerRequest request, CreateClubCall call)
    {
        var (club, member) = request.Core.Clubs.Create(request, call.ClubDetails);
        return new(club, member);
    }
}

internal sealed class AnswerUpdateClub : IAnswer<PlayerRequest, UpdateClubCall, UpdateClubCallResult>
{
    public UpdateClubCallResult Answer(PlayerRequest request, UpdateClubCall call) => new(request.Core.Clubs.Update(request, call.ClubDetails));
}

internal sealed class AnswerJoinClub : IAnswer<PlayerRequest, JoinClubCall, JoinClubCallResult>
{
    public JoinClubCallResult Answer(PlayerRequest request, JoinClubCall call)
    {
        var (club, member) = request.Core.Clubs.Join(request, call.ClubId);
        return new(club, member);
    }
}

internal sealed class AnswerLeaveClub : IAnswer<PlayerRequest, LeaveClubCall, LeaveClubCallResult>
{
    public LeaveClubCallResult Answer(PlayerRequest request, LeaveClubCall call) => request.Core.Clubs.Leave(request)
        ? new(true, new ClubMemberDetails(request.PlayerId, ClubRole.None) { LeaveAt = request.Now })
        : new(false, null);
}

internal sealed class AnswerKickFromClub : IAnswer<PlayerRequest, KickFromClubCall, KickFromClubCallResult>
{
    public KickFromClubCallResult Answer(PlayerRequest request, KickFromClubCall call) => new(request.Core.Clubs.Kick(request, call.KickedPlayerId));
}
