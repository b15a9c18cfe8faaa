using QVX.SerializationData.Items;

namespace QVX.UI;

/// <summary>The rewards of a race, one step after the other. A step without content is left out.</summary>
internal static class RaceResultSteps
{
    public static Queue<RaceResultRewardsModel> Create(IReadOnlyDictionary<RaceReward, ItemArray> rewards)
    {
        RaceResultRewardsModel[] steps =
        [
            new() { ScreenType = RaceResultRewardsScreenType.Result, Items = Get(RaceReward.Base), LockedItems = Get(RaceReward.Locked) },
            new()
            {
                ScreenType = RaceResultRewardsScreenType.Special,
                SpecialRewards =
                [
                    .. Get(RaceReward.CampaignClassComplete).Select(static amount => new SpecialRewardsModel(Screens.Localizations.CampaignClassCompleted, amount)),
                    .. Get(RaceReward.CampaignChapterComplete).Select(static amount => new SpecialRewardsModel(Screens.Localizations.CampaignChapterCompleted, amount)),
                ],
            },
            new() { ScreenType = RaceResultRewardsScreenType.Division, Items = Get(RaceReward.DivisionScore) },
        ];
        return new(steps.Where(static step => step.Items.Count + step.LockedItems.Count + step.SpecialRewards.Length > 0));

        ItemArray Get(RaceReward kind) => rewards.GetValueOrDefault(kind) ?? [];
    }
}
