namespace QVX.UI;

/// <summary>What clubs are ranked by.</summary>
public enum ClubBoard
{
    Level,
    Points,
    Workshops,
}

public sealed class ClubLeaderboardScreenModel
{
    public ClubBoard Board { get; set; }
    public IReadOnlyList<ClubLeaderboardItemModel> Items { get; set; } = [];
    public bool IsLoading { get; set; }
}

public enum ClubLeaderboardItemType
{
    /// <summary>The player's own club.</summary>
    PlayerItem = 0,
    OtherMemberItem = 1,
}

public sealed record ClubLeaderboardItemModel(int Rank, int Points, string Icon, string ClubName, string ClubOwner, ClubLeaderboardItemType Type);
