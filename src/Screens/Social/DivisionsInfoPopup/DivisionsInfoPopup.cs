using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Leaderboard;
using Vantra;

namespace QVX.UI;

/// <summary>The ladder: its ranks, their levels, and what the next one brings.</summary>
public sealed class DivisionsInfoPopup : ScreenPresenter<DivisionsInfoPopup, DivisionsInfoPopupModel, DivisionsInfoPopupView, DivisionsInfoPopupPresenter>
{
    public static void Open(bool isFinalDivision, List<LeaderboardItem> leaderBoardList, SubdivisionBalance subdivisionBalance, CarClassBalance carClass)
    {
        GetPresenter().Setup(isFinalDivision, leaderBoardList, subdivisionBalance, carClass);
        Open().Forget();
    }

    protected override Task AsyncActivate() => RepaintAsyncTask();

    [Address("Screens/DivisionsInfoPopup")]
    private static SceneObject Template() => new DivisionsInfoPopup { Options = { OpenAsPopup = true } }.Build(new DivisionsInfoPopupView());
}

public sealed class DivisionsInfoPopupModel
{
    public bool IsFinalDivision { get; set; }
    public List<LeaderboardItem> LeaderBoardList { get; set; } = [];

    /// <summary>The level that the player looks at; first his own.</summary>
    public SubdivisionBalance? SubdivisionBalance { get; set; }
    public CarClassBalance? CarClass { get; set; }
    public List<DivisionsInfoElementData> DivisionsInfoElements { get; set; } = [];
    public List<DivisionsInfoLevelElementData> DivisionsInfoLevelElements { get; set; } = [];
}

/// <summary>A rank, by the level of it that the player has reached, or by its first one.</summary>
public sealed class DivisionsInfoElementData(bool isDone, bool isLocked, SubdivisionBalance balance, int playerScore)
{
    public bool IsDone => isDone;
    public bool IsLocked => isLocked;
    public SubdivisionBalance SubdivisionBalance => balance;
    public SubdivisionNameModel SubdivisionNameModel { get; } = new SubdivisionNameModel().Set(balance);
    public SubdivisionIconModel SubdivisionIconModel { get; } = new SubdivisionIconModel().Set(balance);
    public SubdivisionScoreModel SubdivisionScoreModel { get; } = new SubdivisionScoreModel().Set(playerScore, balance);
}

/// <param name="MaxPointsText">Empty for the last level of all.</param>
public sealed record DivisionsInfoLevelElementData(string LevelText, string MaxPointsText, bool IsOn);
