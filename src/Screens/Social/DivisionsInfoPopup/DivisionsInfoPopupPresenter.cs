using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Leaderboard;
using SharedClient;
using Vantra;

namespace QVX.UI;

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

    /// <summary>Levels and reward follow the rank.</summary>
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
            new DivisionsInfoLevelElementData(level.LevelName, level.MaxPoints == int.MaxValue ? "" : "lbl_divisions_to".Localize(Amounts.Write(level.MaxPoints)), level == subdivision));

    private static DivisionsInfoElementData BuildElement(SubdivisionRankTier tier, int score)
    {
        var levels = ClientDivisionsHelper.GetAvailableSubdivisionsByRankTierType(tier);
        var reached = levels.FindLast(level => level.MinPoints <= score);
        return new(isDone: reached == levels[^1], isLocked: reached is null, reached ?? levels[0], score);
    }
}
