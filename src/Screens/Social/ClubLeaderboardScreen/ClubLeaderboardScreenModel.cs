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

/// <param name="IsOwn">The player's club.</param>
public sealed record ClubLeaderboardItemModel(int Rank, int Points, string Icon, string ClubName, string ClubOwner, bool IsOwn);
