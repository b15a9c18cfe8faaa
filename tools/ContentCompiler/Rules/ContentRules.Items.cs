/*
 * Checks items, the roles they play, tickets and rewards. CheckItems does this in one pass per
 * kind of record, and uses the recursive Gives to find rewards that lead back to themselves.
 */
using QVX.SerializationData.Balance.Impl.Rewards;

namespace QVX.Content;

public sealed partial class ContentRules
{
    private void CheckItems()
    {
        // Gold and gold fall into one group here. Only the last of a group is reported, with the
        // first named in the message.
        foreach (var twins in Balance.Items.GroupBy(item => item.Name, StringComparer.OrdinalIgnoreCase).Where(group => group.Count() > 1))
            Error(twins.Last(), $"differs from {twins.First().Name} only in upper and lower case");
        foreach (var item in Balance.Items)
            Require(!item.Dividable, item, "must not be dividable: prices and rewards are whole numbers");

        var mapping = Balance.ItemMapping;
        var roles = new[]
        {
            mapping.SoftCurrencyItem, mapping.HardCurrencyItem, mapping.SoftErcCurrencyItem, mapping.HardErcCurrencyItem,
            mapping.AdrenalinEnergyCurrencyItem, mapping.DailyActivityCurrencyItem,
        };
        // Distinct drops repeats, so an item used for two roles makes the count smaller than the
        // array.
        Require(roles.Distinct().Count() == roles.Length, mapping, "every member must name a different item");

        foreach (var tickets in Balance.TicketConfigs)
        {
            Require(tickets.MaxTickets >= 1, tickets, "MaxTickets must be at least 1");
            Require(tickets.TicketRestoreDuration >= TimeSpan.FromSeconds(1), tickets, "TicketRestoreDuration must be at least a second");
            // The count includes the record itself, so all records that share a TicketItem are
            // reported.
            Require(Balance.TicketConfigs.Count(other => other.TicketItem == tickets.TicketItem) == 1, tickets, "another TicketConfigBalance has the same TicketItem");
        }

        foreach (var reward in Balance.Rewards)
        {
            // Screens that merely show a random reward would use the player's random generator, which would then differ from the server's.
            Require(reward is GrantRewardBalance, reward, "rewards must be fixed: only GrantRewardBalance is allowed");
            Require(!Gives(reward, reward), reward, "contains itself");
        }
    }

    /// <summary>
    /// Follows nested rewards to any that equals the one sought. The depth limit ends loops that do
    /// not pass through it, such as A giving B and B giving itself, and counts them as a hit. A
    /// plain chain with 17 levels below the start is therefore refused as well.
    /// </summary>
    private static bool Gives(RewardBalance reward, RewardBalance sought, int depth = 0) =>
        depth > 16 || reward.GetGuaranteedRewards().Any(nested => nested == sought || Gives(nested, sought, depth + 1));
}
