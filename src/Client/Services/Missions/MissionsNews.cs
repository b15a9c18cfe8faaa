namespace QVX;

public static class MissionsNews
{
    extension(IMissionsProcessor processor)
    {
        /// <summary>Whether a reward is waiting to be claimed, for a completed mission or for the day's points.</summary>
        public bool HasNews => processor.Missions.Any(static mission => mission is { IsValid: true, Claimed: false, Progress.IsDone: true }) || IsAnyDailyRewardUnclaimed();
    }

    private static bool IsAnyDailyRewardUnclaimed()
    {
        if (Services.User.GameContext is not { } player) return false;
        var points = player.Inventory.GetAmount(player.GameBalance.ItemMapping.DailyActivityCurrencyItem);
        return Array.Exists(player.GameBalance.DailyMissionsRewards, step => step.CurrencyRequired <= points && !player.PlayerState.MissionsState.ClaimedDailyRewards.Contains(step.Name));
    }
}
