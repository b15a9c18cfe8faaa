using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Race;

/// <summary>What a race has brought, by what it was given for.</summary>
internal static class RaceRewards
{
    /// <param name="settled">None when the news of it was lost; the player has it all the same.</param>
    public static async Task<Dictionary<RewardType, ItemArray>> Collect(InboxRaceEndCommand? settled, RaceSettings race, bool isWin)
    {
        var (balance, points) = (Services.Balance, Services.User.CurrentCarBalance?.CarClass.DivisionCurrency);
        var rewards = new Dictionary<RewardType, ItemArray>
        {
            [RewardType.Base] = settled?.GetRewards(balance) ?? [],
            [RewardType.Locked] = settled?.LockedReward ?? [],
        };
        if (race.RaceBalance?.Mode == RaceMode.Divisions && points is not null) TakeOutPoints(rewards, points);
        if (race.RaceBalance?.Mode == RaceMode.PvPAnte && isWin) rewards[RewardType.Base].Merge(GetBank(balance));
        if (race.RaceBalance?.Mode == RaceMode.Campaign) await FinishCampaignRace(rewards, isWin);
        return rewards;
    }

    /// <summary>What both have put into the duel, as its betting has ended.</summary>
    private static ItemArray GetBank(GameBalance balance)
    {
        ItemArray bank = [balance.Stakes!.EntryStake.Multiply(2m)];
        if (Services.Server.Journal?.Aggregate?.State?.StakesPod?.CurrentlyConfirmedBank is { Amount: > 0 } raised)
            bank.Merge([new ItemAmount(balance.GetItem(raised.ItemName), raised.Amount)]);
        return bank;
    }

    /// <summary>They have a step of their own.</summary>
    private static void TakeOutPoints(Dictionary<RewardType, ItemArray> rewards, SerializationData.Balance.Impl.Items.Item points)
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
