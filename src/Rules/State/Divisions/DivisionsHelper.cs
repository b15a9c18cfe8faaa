using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Helpers;

/// <summary>Ranked races: their points are an item for each car class, and decide in which band the player races.</summary>
/// <param name="generator">Draws the rewards; the context's own if there is no other.</param>
public sealed class DivisionsHelper(GameContext context, RewardGenerator? generator = null)
{
    private readonly RewardGenerator _generator = generator ?? context.RewardGenerator;

    /// <summary>The leaderboard of a band and a car class.</summary>
    public static string BuildDivisionLeaderboardName(string subdivisionName, CarClassBalance carClass) => $"{subdivisionName}-{carClass.Name}";

    /// <summary>The car class of such a leaderboard; null for other names.</summary>
    public static CarClassBalance? FindCarClass(string? leaderboardName, IReadOnlyList<CarClassBalance> classes) =>
        classes.FirstOrDefault(carClass => leaderboardName?.EndsWith(BuildDivisionLeaderboardName("", carClass), StringComparison.Ordinal) == true);

    /// <summary>
    /// Draws what a race gives or takes, and the reward of the band when the race leads beyond it for the first time.
    /// Gives nothing yet. Empty outside the season and for classes that it leaves out.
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

    /// <summary>Whether the score is beyond the band, and was not before.</summary>
    /// <param name="carClass">Each class has bands of its own; older states remember a band for all of them.</param>
    public bool IsCurrentDivisionFinished(int totalScore, SubdivisionBalance currentSubdivision, CarClassBalance? carClass = null)
    {
        var finished = context.PlayerState.FinishedSubdivisions;
        return totalScore > currentSubdivision.MaxPoints && !finished.Contains(currentSubdivision.Name)
            && (carClass is null || !finished.Contains(BuildDivisionLeaderboardName(currentSubdivision.Name, carClass)));
    }
}
