using Vantra;

namespace QVX.UI;

/// <summary>The best clubs of the city, and where the player's own stands among them.</summary>
public sealed class ClubLeaderboardScreen : ScreenPresenter<ClubLeaderboardScreen, ClubLeaderboardScreenModel, ClubLeaderboardScreenView, ClubLeaderboardScreenPresenter>
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Presenter.LoadClubs();
    }

    [Address("Screens/ClubLeaderboardScreen")]
    private static SceneObject Template() => new ClubLeaderboardScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new ClubLeaderboardScreenView());
}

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
