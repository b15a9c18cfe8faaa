using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Race;

/// <summary>Collects what a race has earned, by the reason for which it was given.</summary>
internal static class RaceRewards
{
    /// <param name="settled">Null if the event of a duel was lost; the player has received the rewards all the same.</param>
    public static async Task<Dictionary<RewardType, ItemArray>> Collect(InboxRaceEndCommand? settled, RaceSettings race, bool isWin)
    {
        var (balance, points) = (Services.Balance, Services.User.CurrentCarBalance?.CarClass.DivisionCurrency);
        var rewards = new Dictionary<RewardType, ItemArray>
        {
            [RewardType.Base] = settled?.GetRewards(balance) ?? [],
            [RewardType.Locked] = settled?.LockedReward ?? [],
        };
        if (race.RaceBalance?.Mode == RaceMode.Divisions && points is not null) SeparatePoints(rewards, points);
        if (race.RaceBalance?.Mode == RaceMode.PvPAnte && isWin) rewards[RewardType.Base].Merge(GetBank(balance));
        if (race.RaceBalance?.Mode == RaceMode.Campaign) await FinishCampaignRace(rewards, isWin);
        return rewards;
    }

    /// <summary>Returns the bank of the duel: both entry stakes, and what the players have raised.</summary>
    private static ItemArray GetBank(GameBalance balance)
    {
        ItemArray bank = [balance.Stakes!.EntryStake.Multiply(2m)];
        if (Services.Server.Journal?.Aggregate?.State?.StakesPod?.CurrentlyConfirmedBank is { Amount: > 0 } raised)
            bank.Merge([new ItemAmount(balance.GetItem(raised.ItemName), raised.Amount)]);
        return bank;
    }

    /// <summary>Moves the division's points to a reward of their own, which is shown in a separate step.</summary>
    private static void SeparatePoints(Dictionary<RewardType, ItemArray> rewards, SerializationData.Balance.Impl.Items.Item points)
    {
        var won = rewards[RewardType.Base].GetAmount(points);
        if (won == 0) return;
        rewards[RewardType.Base].RemoveAll(points.Name);
        rewards[RewardType.DivisionScore] = [new ItemAmount(points, won)];
    }

    private static async Task FinishCampaignRace(Dictionary<RewardType, ItemArray> rewards, bool isWin)
    {
        var finish = new FinishCampaignRaceCommand(isWin);
        await Services.User.Execute(finish);
        rewards[RewardType.Base].Merge(finish.RaceGrantedRewards);
        rewards[RewardType.CampaignClassComplete] = finish.ClassGrantedRewards;
        rewards[RewardType.CampaignChapterComplete] = finish.ChapterGrantedRewards;
    }
}
