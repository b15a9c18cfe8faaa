/*
 * Checks the division season, its point bands and its rewards, or nothing if there is no season.
 * CheckDivisions makes sure that the bands cover all points without gaps or overlaps, then passes
 * each reward array to CheckRewards. That method looks for a usable reward for the car classes
 * active in the season.
 */
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Balance.Impl.Rewards;

namespace QVX.Content;

public sealed partial class ContentRules
{
    private void CheckDivisions()
    {
        var seasons = _database.GetAll<DivisionSeasonBalance>();
        if (seasons.Length == 0) return;

        // Screens combine the final band and its tiers from all seasons.
        Require(seasons.Length == 1, "there must be at most one DivisionSeasonBalance");
        var season = seasons[0];

        var bands = Balance.Subdivisions.OrderBy(band => band.MinPoints).ToArray();
        // The pattern fails on an empty array, and && then keeps bands[^1] from being read.
        Require(bands is [{ MinPoints: int.MinValue }, ..] && bands[^1].MaxPoints == int.MaxValue, season, "its lowest band must have no lower limit, and its highest no upper one (0)");
        // If one band ends at 99, the next must begin at 100: 101 would leave a gap, and 99 would
        // overlap.
        for (var i = 1; i < bands.Length; i++)
            Require(bands[i].MinPoints == bands[i - 1].MaxPoints + 1, bands[i], $"its MinPoints must follow the MaxPoints of {bands[i - 1].Name}");
        RequireSortedNames(bands, "points");

        foreach (var band in bands)
            foreach (var (name, rewards) in new[]
                     {
                         (nameof(band.SubdivisionCompleteReward), band.SubdivisionCompleteReward),
                         (nameof(band.RaceRewardWin), band.RaceRewardWin),
                         (nameof(band.RaceRewardLose), band.RaceRewardLose),
                     })
                CheckRewards(season, band, name, rewards);

        RequireSortedNames(Balance.DivisionRewards.OrderByDescending(reward => reward.MinPlaceRequired), "descending MinPlaceRequired");
        // Looks at the stored order, not a sorted copy, so the reward for place 1 must really be
        // the last one. No rewards at all is allowed.
        Require(Balance.DivisionRewards is [] or [.., { MinPlaceRequired: 1 }], season, "the last DivisionCompletionReward must be for place 1");
        foreach (var reward in Balance.DivisionRewards) CheckRewards(season, reward, nameof(reward.Reward), reward.Reward);
    }

    /// <summary>
    /// The arrays are indexed by class: the class with Order 1 uses entry 0. They need an entry up
    /// to the highest Order among the active classes. Entries of inactive classes may be empty.
    /// </summary>
    private void CheckRewards(DivisionSeasonBalance season, IBalance record, string name, RewardBalance?[] rewards)
    {
        foreach (var carClass in season.ActiveCarClasses)
            Require(rewards[carClass.Order - 1]?.Icon.HasValue == true, record, $"{name} has no reward with an Icon for class {carClass.Name}");
    }
}
