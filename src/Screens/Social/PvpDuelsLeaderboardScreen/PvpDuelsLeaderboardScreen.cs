using QVX.SerializationData.Balance.Impl.Stakes;
using QVX.SerializationData.Leaderboard;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Who has raced fastest in duels for stakes, and who has won most.</summary>
public sealed class PvpDuelsLeaderboardScreen
    : ScreenPresenter<PvpDuelsLeaderboardScreen, PvpDuelsLeaderboardScreenModel, PvpDuelsLeaderboardScreenView, PvpDuelsLeaderboardScreenPresenter>
{

    protected override void OnEnable()
    {
        base.OnEnable();
        Presenter.LoadLeaderboard();
        Interface.Current.Select(View!.ToggleOf(Presenter.CurrentLeaderboardType));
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

    /// <summary>The board whose rows these are; while another loads, the one before.</summary>
    public LeaderboardType ShownType { get; set; }
    public IReadOnlyList<LeaderboardItem> Items { get; set; } = [];

    /// <summary>Of the season that runs; 0 when nobody knows.</summary>
    public int SeasonNumber { get; set; }

    /// <summary>The running one first.</summary>
    public IReadOnlyList<LeaderboardSeasonModel> AvailableSeasons { get; set; } = [];

    /// <summary>The one whose board is shown.</summary>
    public LeaderboardSeasonModel SelectedSeason { get; set; }

    /// <summary>Null for who has no rank yet.</summary>
    public LeaderboardItem? PlayerItem { get; set; }
    public IReadOnlyList<LeaderboardRewardsBalance> Rewards { get; set; } = [];

    /// <summary>Until the prizes are given out; null when nobody knows.</summary>
    public TimeSpan? TimeRemaining { get; set; }
    public bool IsLoading { get; set; }
}

/// <param name="IsFinished">Its prizes are given out.</param>
public readonly record struct LeaderboardSeasonModel(int SeasonNum, bool IsFinished);
