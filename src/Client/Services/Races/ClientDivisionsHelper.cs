using QVX;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;
using QVX.SerializationData.Leaderboard;

namespace SharedClient;

/// <summary>Queries the player's standing in the ranked races, for screens.</summary>
public static class ClientDivisionsHelper
{
    private static GameContext Player => Services.User.Game;
    private static GameBalance Balance => Player.GameBalance;

    /// <summary>Returns whole points; 0 without a class.</summary>
    public static int GetScore(CarClassBalance? carClass) => carClass is null ? 0 : (int)Player.Inventory.GetAmount(carClass.DivisionCurrency);

    /// <summary>Returns null between the seasons.</summary>
    public static SubdivisionBalance? GetActiveSubdivision(CarClassBalance? carClass) => GetActiveSubdivision(GetScore(carClass));

    /// <inheritdoc cref="GetActiveSubdivision(CarClassBalance)"/>
    public static SubdivisionBalance? GetActiveSubdivision(int score) =>
        Balance.GetActiveDivisionSeason(Services.GetTime()) is { } season ? Balance.GetActiveSubdivision(score, season.Name) : null;

    public static SubdivisionBalance? GetPrevSubdivision(SubdivisionBalance? subdivision) => Balance.GetPrevSubdivision(subdivision);
    public static SubdivisionBalance? GetNextSubdivision(SubdivisionBalance? subdivision) => Balance.GetNextSubdivision(subdivision);
    public static bool IsFinalSubdivision(SubdivisionBalance? subdivision) => subdivision is not null && subdivision == Balance.Subdivisions.LastOrDefault();

    /// <summary>Previews a reward's items; empty between the seasons.</summary>
    public static ItemArray GetReward(RewardBalance? rewardBalance) =>
        Balance.GetActiveDivisionSeason(Services.GetTime()) is null ? [] : Player.RewardGenerator.Preview(rewardBalance);

    /// <summary>Returns the reward for the current car's class, or null for a position without one.</summary>
    public static RewardBalance? GetDivisionCompletionRewardByLeaderboardPosition(int playersPosition) =>
        Player.CurrentCar is { } car ? GetCompletionReward(playersPosition, car.State.Balance.CarClass) : null;

    public static string BuildDivisionLeaderboardName(string subdivisionName) =>
        DivisionsHelper.BuildDivisionLeaderboardName(subdivisionName, Player.CurrentCar!.State.Balance.CarClass);

    public static List<SubdivisionRankTier> GetAvailableSubdivisionRankTiers() =>
        [.. Balance.Subdivisions.Select(subdivision => subdivision.SubdivisionRank.RankTier).Distinct()];

    public static List<SubdivisionBalance> GetAvailableSubdivisionsByRankTierType(SubdivisionRankTier tier) =>
        [.. Balance.Subdivisions.Where(subdivision => subdivision.SubdivisionRank.RankTier == tier)];

    /// <summary>Returns the reward of the subdivision; in the final one it depends on the player's leaderboard position.</summary>
    public static RewardBalance? GetUserDivisionReward(
        SubdivisionBalance balance, List<LeaderboardItem> subdivisionLeaderBoard, bool isFinalDivision, CarClassBalance carClass) =>
        isFinalDivision && subdivisionLeaderBoard.Find(row => row.PlayerId == Player.PlayerId) is { } own
            ? GetCompletionReward((int)own.Rank, carClass)
            : balance.GetSubdivisionCompleteReward(carClass);

    private static RewardBalance? GetCompletionReward(int place, CarClassBalance carClass) =>
        Array.Find(Balance.DivisionRewards, reward => reward.MinPlaceRequired <= place)?.GetReward(carClass);
}
