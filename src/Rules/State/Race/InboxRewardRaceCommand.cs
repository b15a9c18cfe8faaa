/*
 * Carries a ready list of items: Check resolves them against the balance and fails if that isn't
 * possible, and Execute adds them to the inventory.
 */
using Newtonsoft.Json;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Grants items as the reward of a race.</summary>
public sealed class InboxRewardRaceCommand(string? id, ItemArray itemArray, string? sender) : InboxCommand(id, sender)
{
    [JsonProperty] private ItemArray _itemArray = itemArray;

    public ItemArray GetRewards(GameBalance gameBalance) => _itemArray.GetResolvedCopy(gameBalance);

    /// <summary>
    /// The item list is part of the sign, so the same id with other items gives another sign.
    /// </summary>
    protected override string CalculateSign() => Id + _itemArray.ToStringTrimmedAmount();

    protected override bool Check() => _itemArray.TryResolve(Context.GameBalance);

    protected override void Execute() => Context.Inventory.AddItems(_itemArray, ItemSourceType.RaceReward, Sender ?? "");
}
