/*
 * Translates the calls about clubs into operations on the clubs object in the request's core and
 * packs the answers into result objects. Lookups that need several steps run inside one Read
 * callback, while creating, updating, joining, leaving and kicking receive the request, so that
 * the clubs know who is acting. The rules of membership lie in that object, not in these handlers.
 */
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Data.Club.Call;

namespace QVX.BackEnd;

internal sealed class FetchPlayerClubHandler : ICallHandler<PlayerRequest, FetchPlayerClubCall, FetchPlayerClubCallResult>
{
    /// <summary>
    /// There are three answers. A member gets the club's details and their own membership. A player
    /// without a club who left one recently gets no club, but a member entry with the role None and
    /// the time when the cooldown began. Anyone else gets null for both.
    /// </summary>
    public FetchPlayerClubCallResult Handle(PlayerRequest request, FetchPlayerClubCall call) => request.Core.Clubs.Read(clubs =>
        clubs.FindTagOf(request.PlayerId) is { } tag ? new FetchPlayerClubCallResult(clubs.GetDetails(tag), clubs.FindMembership(request.PlayerId))
        : new(null, clubs.FindCooldownStart(request.PlayerId) is { } left ? new ClubMemberDetails(request.PlayerId, ClubRole.None) { LeaveAt = left } : null));
}

internal sealed class FetchClubMembersHandler : ICallHandler<PlayerRequest, FetchClubMembersCall, FetchClubMembersCallResult>
{
    /// <summary>
    /// An unknown or missing club id gives an empty list. Exists has to be asked first, in the same
    /// callback, as GetMembers is given the id as not null.
    /// </summary>
    public FetchClubMembersCallResult Handle(PlayerRequest request, FetchClubMembersCall call) =>
        new(request.Core.Clubs.Read(clubs => clubs.Exists(call.ClubId) ? clubs.GetMembers(call.ClubId!) : []));
}

internal sealed class FetchRecommendedClubsHandler : ICallHandler<PlayerRequest, FetchRecommendedClubsCall, FetchRecommendedClubsCallResult>
{
    public FetchRecommendedClubsCallResult Handle(PlayerRequest request, FetchRecommendedClubsCall call) => new(request.Core.Clubs.Recommend());
}

internal sealed class SearchClubHandler : ICallHandler<PlayerRequest, SearchClubCall, SearchClubCallResult>
{
    public SearchClubCallResult Handle(PlayerRequest request, SearchClubCall call) => new(request.Core.Clubs.Search(call.ClubName, call.ClubTag));
}

internal sealed class CreateClubHandler : ICallHandler<PlayerRequest, CreateClubCall, CreateClubCallResult>
{
    public CreateClubCallResult Handle(PlayerRequest request, CreateClubCall call)
    {
        // The result carries both the new club and the caller's membership in it, so no second
        // call is needed to fetch them.
        var (club, member) = request.Core.Clubs.Create(request, call.ClubDetails);
        return new(club, member);
    }
}

internal sealed class UpdateClubHandler : ICallHandler<PlayerRequest, UpdateClubCall, UpdateClubCallResult>
{
    public UpdateClubCallResult Handle(PlayerRequest request, UpdateClubCall call) => new(request.Core.Clubs.Update(request, call.ClubDetails));
}

internal sealed class JoinClubHandler : ICallHandler<PlayerRequest, JoinClubCall, JoinClubCallResult>
{
    public JoinClubCallResult Handle(PlayerRequest request, JoinClubCall call)
    {
        var (club, member) = request.Core.Clubs.Join(request, call.ClubId);
        return new(club, member);
    }
}

internal sealed class LeaveClubHandler : ICallHandler<PlayerRequest, LeaveClubCall, LeaveClubCallResult>
{
    /// <summary>
    /// After leaving, the entry has the same form that FetchPlayerClubHandler returns during the
    /// cooldown: the role None and the time of leaving, here the time of the request. If Leave
    /// returns false, there is no entry.
    /// </summary>
    public LeaveClubCallResult Handle(PlayerRequest request, LeaveClubCall call) => request.Core.Clubs.Leave(request)
        ? new(true, new ClubMemberDetails(request.PlayerId, ClubRole.None) { LeaveAt = request.Now })
        : new(false, null);
}

internal sealed class KickFromClubHandler : ICallHandler<PlayerRequest, KickFromClubCall, KickFromClubCallResult>
{
    public KickFromClubCallResult Handle(PlayerRequest request, KickFromClubCall call) => new(request.Core.Clubs.Kick(request, call.KickedPlayerId));
}
