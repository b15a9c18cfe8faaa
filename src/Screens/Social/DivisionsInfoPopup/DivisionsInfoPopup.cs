using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Leaderboard;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the ladder: its ranks, their levels, and the reward for the next one.</summary>
public sealed class DivisionsInfoPopup : ScreenPresenter<DivisionsInfoPopup, DivisionsInfoPopupModel, DivisionsInfoPopupView, DivisionsInfoPopupPresenter>
{
    public static void Open(bool isFinalDivision, List<LeaderboardItem> leaderBoardList, SubdivisionBalance subdivisionBalance, CarClassBalance carClass)
    {
        GetPresenter().Setup(isFinalDivision, leaderBoardList, subdivisionBalance, carClass);
        Open().Forget();
    }

    [Address("Screens/DivisionsInfoPopup")]
    private static SceneObject Template() => new DivisionsInfoPopup { Options = { OpenAsPopup = true } }.Build(new DivisionsInfoPopupView());
}

public sealed class DivisionsInfoPopupModel
{
    public bool IsFinalDivision { get; set; }
    public List<LeaderboardItem> LeaderBoardList { get; set; } = [];

    /// <summary>The selected level; at first the player's own.</summary>
    public SubdivisionBalance? SubdivisionBalance { get; set; }
    public CarClassBalance? CarClass { get; set; }
    public List<DivisionsInfoElementData> DivisionsInfoElements { get; set; } = [];
    public List<DivisionsInfoLevelElementData> DivisionsInfoLevelElements { get; set; } = [];
}

/// <summary>A rank, represented by the level that the player has reached in it, or by its first one.</summary>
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

public sealed class DivisionsInfoPopupPresenter : Presenter<DivisionsInfoPopupModel>
{
    public void Setup(bool isFinalDivision, List<LeaderboardItem> leaderBoardList, SubdivisionBalance subdivisionBalance, CarClassBalance carClass) =>
        (Model.IsFinalDivision, Model.LeaderBoardList, Model.SubdivisionBalance, Model.CarClass) = (isFinalDivision, leaderBoardList, subdivisionBalance, carClass);

    public override Task UpdateModel()
    {
        if (Model is not { SubdivisionBalance: { } subdivision, CarClass: { } carClass }) return Task.CompletedTask;
        Model.DivisionsInfoElements = BuildDivisionsInfoElements(ClientDivisionsHelper.GetScore(carClass));
        Model.DivisionsInfoLevelElements = BuildDivisionsInfoLevelElements(subdivision);
        return Task.CompletedTask;
    }

    public void OnClosePopup() => DivisionsInfoPopup.Close().Forget();

    /// <summary>Selects a rank, and shows its levels and its reward.</summary>
    public void OnDivisionInfoClicked(SubdivisionBalance subdivisionBalance)
    {
        (Model.IsFinalDivision, Model.SubdivisionBalance) = (ClientDivisionsHelper.IsFinalSubdivision(subdivisionBalance), subdivisionBalance);
        DivisionsInfoPopup.Screen.RepaintNow();
    }

    public void OpenDivisionsPromotionRewardInfo() =>
        DivisionsScreenPresenter.ShowReward(Model.IsFinalDivision, Model.LeaderBoardList, Model.SubdivisionBalance!, Model.CarClass!);

    private static List<DivisionsInfoElementData> BuildDivisionsInfoElements(int score) =>
        ClientDivisionsHelper.GetAvailableSubdivisionRankTiers().ConvertAll(tier => BuildElement(tier, score));

    private static List<DivisionsInfoLevelElementData> BuildDivisionsInfoLevelElements(SubdivisionBalance subdivision) =>
        ClientDivisionsHelper.GetAvailableSubdivisionsByRankTierType(subdivision.SubdivisionRank.RankTier).ConvertAll(level =>
            new DivisionsInfoLevelElementData(level.LevelName, level.MaxPoints == int.MaxValue ? "" : "lbl_divisions_to".Localize(Amounts.Format(level.MaxPoints)), level == subdivision));

    private static DivisionsInfoElementData BuildElement(SubdivisionRankTier tier, int score)
    {
        var levels = ClientDivisionsHelper.GetAvailableSubdivisionsByRankTierType(tier);
        var reached = levels.FindLast(level => level.MinPoints <= score);
        return new(isDone: reached == levels[^1], isLocked: reached is null, reached ?? levels[0], score);
    }
}

public sealed class DivisionsInfoPopupView : ScreenView<DivisionsInfoPopupModel, DivisionsInfoPopupPresenter>
{
    private readonly UIPool<DivisionsInfoElementView> _ranks = new();
    private readonly UIPool<DivisionsInfoLevelElementView> _levels = new();
    private readonly Label _levelsOf = new() { Role = Style.Caption, Color = Style.SecondText };
    private readonly SubdivisionProgressWidget _progress = new();
    private readonly SubdivisionRewardInfoView _reward = new();

    /// <summary>The tile of the selected rank.</summary>
    private Control? _first;

    protected override SceneObject Build()
    {
        _reward.Init(Presenter.OpenDivisionsPromotionRewardInfo);
        var progress = new SubdivisionProgressView().BuildLine(Place.Size(height: 30));
        progress.Add(_progress);
        return PopupFrame.Build(
            new("DivisionsInfo") { this }, width: 1344,
            PopupFrame.Head("lbl_divisions_mode", Presenter.OnClosePopup),
            ScrollStrip.Build(Place.Size(height: DivisionsInfoElementView.Height), spacing: 17, out _, _ranks.First(() => new DivisionsInfoElementView().Build(Presenter.OnDivisionInfoClicked))),
            new SceneObject("levels") { Place.Size(height: 24), _levelsOf, new Localized() },
            ScrollStrip.Build(Place.Size(height: 84), spacing: 16, out _, _levels.First(static () => new DivisionsInfoLevelElementView().Build())),
            progress, _reward.Build(Place.Size(height: 96)));
    }

    public override void Repaint(DivisionsInfoPopupModel model)
    {
        if (model is not { SubdivisionBalance: { } subdivision, CarClass: { } carClass }) return;
        _reward.Repaint(model.IsFinalDivision, model.LeaderBoardList, subdivision, carClass);
        _progress.Setup(carClass);
        _progress.Object.SetActive(!model.IsFinalDivision);
        _levelsOf.Localize("lbl_divisions_levels", subdivision.SubdivisionRank.RankTitle.Localize());
        _levels.Rebuild(model.DivisionsInfoLevelElements, static (row, level, _) => row.Repaint(level));
        _ranks.Rebuild(model.DivisionsInfoElements, (tile, rank, _) =>
        {
            var isChosen = rank.SubdivisionBalance.SubdivisionRank.RankTier == subdivision.SubdivisionRank.RankTier;
            tile.Repaint(rank, isChosen);
            if (isChosen) _first = tile.Button;
        });
    }

    protected override void OnEnable() => UserInterface.Current.Select(_first);
}
