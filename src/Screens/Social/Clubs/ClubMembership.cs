using QVX.Cloud.Shared.Data.Club;

namespace QVX.UI;

/// <summary>Applies the rules of clubs to the player.</summary>
internal static class ClubMembership
{
    /// <summary>When the player may join a club: after leaving one, they have to wait.</summary>
    public static DateTime NextJoinTime => Services.Club.CurrentMemberDetails is { } member
        ? member.LeaveAt + (Services.User.GameContext?.GameBalance.ClubSettings?.JoinTimeout ?? TimeSpan.Zero)
        : default;

    public static bool IsOwner => Services.Club.CurrentMemberDetails is { Role: ClubRole.Owner };

    public static bool IsFull(ClubDetails club) => club.MembersCount >= ClubData.MaxMembers;

    public static string WriteMembers(ClubDetails club) => $"{club.MembersCount}/{ClubData.MaxMembers}";
}
