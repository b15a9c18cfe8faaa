using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Data.Club.Call;

namespace QVX.Cloud.Shared.Remote;

public partial class RemoteMethodExecutor
{
    public Task<FetchPlayerClubCallResult> FetchPlayerClub(string playerId) => Ask(playerId, new FetchPlayerClubCall());

    public Task<FetchClubMembersCallResult> FetchClubMembers(string playerId, string clubId) => Ask(playerId, new FetchClubMembersCall(clubId));

    public Task<FetchRecommendedClubsCallResult> FetchRecommendedClubs(string playerId) => Ask(playerId, new FetchRecommendedClubsCall());

    public Task<SearchClubCallResult> SearchClub(string playerId, string clubName, string clubTag) =>
        Ask(playerId, new SearchClubCall(clubName, clubTag));

    public Task<CreateClubCallResult> CreateClub(string playerId, ClubDetails clubDetails) => Ask(playerId, new CreateClubCall(clubDetails));

    public Task<UpdateClubCallResult> UpdateClub(string playerId, ClubDetails clubDetails) => Ask(playerId, new UpdateClubCall(clubDetails));

    public Task<JoinClubCallResult> JoinClub(string playerId, string clubId) => Ask(playerId, new JoinClubCall(clubId));

    public Task<LeaveClubCallResult> LeaveClub(string playerId) => Ask(playerId, new LeaveClubCall());

    public Task<KickFromClubCallResult> KickFromClub(string kickedPlayerId, string clubOwnerId) =>
        Ask(clubOwnerId, new KickFromClubCall(kickedPlayerId));
}
