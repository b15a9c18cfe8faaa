using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Data.Club.Call;

namespace QVX.Cloud.Shared.Remote;

public partial class RemoteMethodExecutor
{
    public Task<FetchPlayerClubCallResult> FetchPlayerClub(string playerId) => Send(playerId, new FetchPlayerClubCall());

    public Task<FetchClubMembersCallResult> FetchClubMembers(string playerId, string clubId) => Send(playerId, new FetchClubMembersCall(clubId));

    public Task<FetchRecommendedClubsCallResult> FetchRecommendedClubs(string playerId) => Send(playerId, new FetchRecommendedClubsCall());

    public Task<SearchClubCallResult> SearchClub(string playerId, string clubName, string clubTag) =>
        Send(playerId, new SearchClubCall(clubName, clubTag));

    public Task<CreateClubCallResult> CreateClub(string playerId, ClubDetails clubDetails) => Send(playerId, new CreateClubCall(clubDetails));

    public Task<UpdateClubCallResult> UpdateClub(string playerId, ClubDetails clubDetails) => Send(playerId, new UpdateClubCall(clubDetails));

    public Task<JoinClubCallResult> JoinClub(string playerId, string clubId) => Send(playerId, new JoinClubCall(clubId));

    public Task<LeaveClubCallResult> LeaveClub(string playerId) => Send(playerId, new LeaveClubCall());

    public Task<KickFromClubCallResult> KickFromClub(string kickedPlayerId, string clubOwnerId) =>
        Send(clubOwnerId, new KickFromClubCall(kickedPlayerId));
}
