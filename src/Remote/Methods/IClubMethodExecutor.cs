using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Data.Club.Call;

namespace QVX.Cloud.Shared.Remote;

/// <summary>Clubs are named by their tags.</summary>
public interface IClubMethodExecutor
{
    Task<FetchPlayerClubCallResult> FetchPlayerClub(string playerId);
    Task<FetchClubMembersCallResult> FetchClubMembers(string playerId, string clubId);
    Task<FetchRecommendedClubsCallResult> FetchRecommendedClubs(string playerId);
    Task<SearchClubCallResult> SearchClub(string playerId, string clubName, string clubTag);
    Task<CreateClubCallResult> CreateClub(string playerId, ClubDetails clubDetails);
    Task<UpdateClubCallResult> UpdateClub(string playerId, ClubDetails clubDetails);
    Task<JoinClubCallResult> JoinClub(string playerId, string clubId);
    Task<LeaveClubCallResult> LeaveClub(string playerId);
    Task<KickFromClubCallResult> KickFromClub(string kickedPlayerId, string clubOwnerId);
}
