using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Helpers;

/// <summary>The rules of ranked races. Each car class has its own points, which are an item and determine the player's subdivision.</summary>
/// <param name="generator">Draws the rewards; null to use that of the context.</param>
public sealed class DivisionsHelper(GameContext context, RewardGenerator? generator = null)
{
    private readonly RewardGenerator _generator = generator ?? context.RewardGenerator;

    /// <summary>Returns the name of the leaderboard for a subdivision and a car class.</summary>
    public static string BuildDivisionLeaderboardName(string subdivisionName, CarClassBalance carClass) => $"{subdivisionName}-{carClass.Name}";

    /// <summary>Returns the car class of such a leaderboard; null for other names.</summary>
    public static CarClassBalance? FindCarClass(string? leaderboardName, IReadOnlyList<CarClassBalance> classes) =>
        classes.FirstOrDefault(carClass => leaderboardName?.EndsWith(BuildDivisionLeaderboardName("", carClass), StringComparison.Ordinal) == true);

    /// <summary>
    /// Draws what the player wins or loses in a race. If the race completes the subdivision for the first time, its reward is
    /// included. Nothing is granted yet. Returns no items outside the season and for classes that do not take part in it.
    /// </summary>
    public ItemArray GetReward(bool isWinner, CarClassBalance carClass)
    {
        var balance = context.GameBalance;
        var points = carClass.DivisionCurrency;
        var score = (int)context.Inventory.GetAmount(points);
        if (balance.GetActiveDivisionSeason(context.ServerTimeProvider.GetTime()) is not { } season
            || !season.ActiveCarClasses.Contains(carClass)
            || balance.GetActiveSubdivision(score, season.Name) is not { } subdivision)
            return [];

        var reward = _generator.Generate(subdivision.GetRaceReward(carClass, isWinner));
        if (IsCurrentDivisionFinished(score + (int)reward.GetAmount(points), subdivision, carClass))
            reward.Merge(_generator.Generate(subdivision.GetSubdivisionCompleteReward(carClass)));
        return reward;
    }

    /// <summary>Whether this score completes the subdivision for the first time.</summary>
    /// <param name="carClass">Each class completes subdivisions separately. Older states store them for all classes together.</param>
    public bool IsCurrentDivisionFinished(int totalScore, SubdivisionBalance currentSubdivision, CarClassBalance? carClass = null) =>
        totalScore > currentSubdivision.MaxPoints && !IsRewarded(currentSubdivision, carClass);

    /// <summary>Whether the subdivision was completed in this season. Its reward is granted once, also if the player drops back and completes it again.</summary>
    public bool IsRewarded(SubdivisionBalance subdivision, CarClassBalance? carClass)
    {
        var finished = context.PlayerState.FinishedSubdivisions;
        return finished.Contains(subdivision.Name) || (carClass is not null && finished.Contains(BuildDivisionLeaderboardName(subdivision.Name, carClass)));
    }
}
