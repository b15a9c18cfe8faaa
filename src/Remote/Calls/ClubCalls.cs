using QVX.Serialization;

namespace QVX.Cloud.Shared.Data.Club.Call;

// Club ids are the clubs' tags. Member details are those of the player who asks.

[Record]
public sealed record FetchPlayerClubCall : ICall<FetchPlayerClubCallResult>;

/// <param name="ClubDetails">Null for a player without a club.</param>
[Record]
public sealed record FetchPlayerClubCallResult(ClubDetails? ClubDetails, ClubMemberDetails? ClubMemberDetails);

[Record]
public sealed record FetchClubMembersCall(string? ClubId) : ICall<FetchClubMembersCallResult>;

[Record]
public sealed record FetchClubMembersCallResult(List<ClubMemberDetails>? Members);

[Record]
public sealed record FetchRecommendedClubsCall : ICall<FetchRecommendedClubsCallResult>;

[Record]
public sealed record FetchRecommendedClubsCallResult(List<ClubDetails>? ClubDetails);

[Record]
public sealed record SearchClubCall(string? ClubName, string? ClubTag) : ICall<SearchClubCallResult>;

[Record]
public sealed record SearchClubCallResult(List<ClubDetails>? ClubDetails);

[Record]
public sealed record CreateClubCall(ClubDetails? ClubDetails) : ICall<CreateClubCallResult>, INonIdempotentCall;

/// <param name="ClubDetails">Null if no club was made.</param>
[Record]
public sealed record CreateClubCallResult(ClubDetails? ClubDetails, ClubMemberDetails? ClubMemberDetails);

[Record]
public sealed record UpdateClubCall(ClubDetails? ClubDetails) : ICall<UpdateClubCallResult>;

/// <param name="ClubDetails">Null if nothing was changed.</param>
[Record]
public sealed record UpdateClubCallResult(ClubDetails? ClubDetails);

[Record]
public sealed record JoinClubCall(string? ClubId) : ICall<JoinClubCallResult>, INonIdempotentCall;

/// <param name="ClubDetails">Null if the player was not let in.</param>
[Record]
public sealed record JoinClubCallResult(ClubDetails? ClubDetails, ClubMemberDetails? ClubMemberDetails);

[Record]
public sealed record LeaveClubCall : ICall<LeaveClubCallResult>, INonIdempotentCall;

[Record]
public sealed record LeaveClubCallResult(bool Success, ClubMemberDetails? ClubMemberDetails);

/// <summary>Asked by the club's owner.</summary>
[Record]
public sealed record KickFromClubCall(string? KickedPlayerId) : ICall<KickFromClubCallResult>, INonIdempotentCall;

[Record]
public sealed record KickFromClubCallResult(bool Success);
