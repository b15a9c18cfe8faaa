using QVX.SerializationData.Balance.Impl.Stakes;
using QVX.SerializationData.Leaderboard;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the leaderboards of duels for stakes: the best times, and the most coins and gems won.</summary>
public sealed class PvpDuelsLeaderboardScreen
    : ScreenPresenter<PvpDuelsLeaderboardScreen, PvpDuelsLeaderboardScreenModel, PvpDuelsLeaderboardScreenView, PvpDuelsLeaderboardScreenPresenter>
{
    protected override void LoadData() => Presenter.LoadLeaderboard();

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.ToggleOf(Presenter.CurrentLeaderboardType));
    }

    [Address("Screens/PvpDuelsLeaderboardScreen")]
    private static SceneObject Template() => new PvpDuelsLeaderboardScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new PvpDuelsLeaderboardScreenView());
}

public enum LeaderboardType
{
    BestTime = 0,
    SoftCoin = 1,
    HardCoin = 2,
}

public sealed class PvpDuelsLeaderboardScreenModel
{
    public LeaderboardType SelectedType { get; set; }

    /// <summary>The leaderboard whose rows are shown; while another one loads, the previous one.</summary>
    public LeaderboardType ShownType { get; set; }
    public IReadOnlyList<LeaderboardItem> Items { get; set; } = [];

    /// <summary>The number of the running season; 0 if it is unknown.</summary>
    public int SeasonNumber { get; set; }

    /// <summary>The running one first.</summary>
    public IReadOnlyList<LeaderboardSeasonModel> AvailableSeasons { get; set; } = [];

    /// <summary>The season whose leaderboard is shown.</summary>
    public LeaderboardSeasonModel SelectedSeason { get; set; }

    /// <summary>Null if the player has no rank yet.</summary>
    public LeaderboardItem? PlayerItem { get; set; }
    public IReadOnlyList<LeaderboardRewardsBalance> Rewards { get; set; } = [];

    /// <summary>The time until the prizes are given out; null if it is unknown.</summary>
    public TimeSpan? TimeRemaining { get; set; }
    public bool IsLoading { get; set; }
}

/// <param name="IsFinished">Whether its prizes have been given out.</param>
public readonly record struct LeaderboardSeasonModel(int SeasonNum, bool IsFinished);
