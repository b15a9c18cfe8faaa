using QVX.SerializationData.Items;

namespace QVX.UI;

/// <summary>Splits the rewards of a race into the steps in which they are shown. Empty steps are left out.</summary>
internal static class RaceResultSteps
{
    public static Queue<RaceResultRewardsModel> Create(IReadOnlyDictionary<RewardType, ItemArray> rewards)
    {
        RaceResultRewardsModel[] steps =
        [
            new() { ScreenType = RaceResultRewardsScreenType.Result, Items = Get(RewardType.Base), LockedItems = Get(RewardType.Locked) },
            new()
            {
                ScreenType = RaceResultRewardsScreenType.Special,
                SpecialRewards =
                [
                    .. Get(RewardType.CampaignClassComplete).Select(static amount => new SpecialRewardsModel(Screens.Localizations.CampaignClassCompleted, amount)),
                    .. Get(RewardType.CampaignChapterComplete).Select(static amount => new SpecialRewardsModel(Screens.Localizations.CampaignChapterCompleted, amount)),
                ],
            },
            new() { ScreenType = RaceResultRewardsScreenType.Division, Items = Get(RewardType.DivisionScore) },
        ];
        return new(steps.Where(static step => step.Items.Count + step.LockedItems.Count + step.SpecialRewards.Length > 0));

        ItemArray Get(RewardType kind) => rewards.GetValueOrDefault(kind) ?? [];
    }
}
