using QVX.Cloud.Shared.Data.Club;

namespace QVX.UI;

/// <summary>What the rules of clubs mean for the player now.</summary>
internal static class ClubMembership
{
    /// <summary>Who has left a club waits before the next one.</summary>
    public static DateTime NextJoin => Services.Club.CurrentMemberDetails is { } member
        ? member.LeaveAt + (Services.User.GameContext?.GameBalance.ClubSettings?.JoinTimeout ?? TimeSpan.Zero)
        : default;

    public static bool IsOwner => Services.Club.CurrentMemberDetails is { Role: ClubRole.Owner };

    public static bool IsFull(ClubDetails club) => club.MembersCount >= ClubData.MaxMembers;

    public static string WriteMembers(ClubDetails club) => $"{club.MembersCount}/{ClubData.MaxMembers}";
}
