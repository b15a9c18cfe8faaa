using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl.Stakes;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Adjusts the player's Elo rating after a duel. The less the result was expected, the larger the change.</summary>
public sealed class InboxAdjustPlayerEloRating(int opponentRating, bool win, string? id, string? sender) : InboxCommand(id, sender)
{
    [JsonProperty] private int _opponentRating = opponentRating;
    [JsonProperty] private bool _win = win;

    protected override string CalculateSign() => $"{Id}{_win}{_opponentRating}";

    protected override bool Check() => Context.GameBalance.Stakes is not null;

    protected override void Execute()
    {
        var player = Context.PlayerState;
        var difference = (float)(_opponentRating - player.EloRating) / 400f;
#pragma warning disable RS0030 // Differences in the last bit disappear when the result is truncated.
        var expected = 1 / (Math.Pow(10, difference) + 1);
#pragma warning restore RS0030
        player.EloRating = (int)(player.EloRating + ((_win ? 1 : 0) - expected) * Context.GameBalance.Stakes!.EloRatingCoefficientK);
    }
}

/// <summary>
/// A step of a duel for stakes. Each player pays the entry stake, then half of the bank that both have agreed on; the
/// winner gets the bank and both entry stakes.
/// </summary>
public abstract class InboxStakesCommand(string? id, string? sender) : InboxCommand(id, sender)
{
    protected ItemAmount EntryStake => Context.GameBalance.Stakes?.EntryStake
        ?? throw new BalanceContentException($"The balance has no {nameof(StakesBalance)}");

    protected override bool Check() => EntryStake is not null;

    protected void Give(ItemArray items, string sender) => Context.Inventory.AddItems(items, ItemSourceType.Stakes, sender);

    protected void Take(ItemArray items) => Context.Inventory.Charge(items, ItemSourceType.Stakes, nameof(InboxConfirmPlayerStakes));
}

/// <summary>Charges the entry stake.</summary>
public sealed class InboxConfirmEntryStake(string? id, string? sender) : InboxStakesCommand(id, sender)
{
    protected override bool Check() => Context.Inventory.ContainsItemAmount(EntryStake);

    protected override void Execute()
    {
        Log.Debug($"Confirming Entry Stake: {EntryStake}");
        Take([EntryStake]);
        // A lost duel does not clear its bank. If there is no agreement in this one, the winner would get the old bank.
        Context.PlayerState.StakesState.CurrentBank = [];
    }
}

/// <summary>Sets the bank and charges the player's half of it.</summary>
public sealed class InboxConfirmPlayerStakes(ItemArray bank, string? id, string? sender) : InboxStakesCommand(id, sender)
{
    [JsonProperty] private ItemArray _bank = bank;

    private ItemArray _half = [];

    protected override string CalculateSign() => Id + _bank.ToStringTrimmedAmount();

    protected override bool Check()
    {
        // A negative bank could not be charged, and a player with such a bank could not be loaded again.
        if (_bank is null || _bank.Any(static amount => amount is not { Amount: > 0 }) || !_bank.TryResolve(Context.GameBalance)) return false;
        _half = [.. _bank.Select(Half)];
        return Context.Inventory.ContainsItemsArray(_half);
    }

    protected override void Execute()
    {
        Context.PlayerState.StakesState.CurrentBank = _bank.DeepCopy();
        Log.Debug($"Confirming player stakes. Bank: {_bank}");
        Take(_half);
    }

    /// <summary>Returns half of an amount. If the item is not dividable, each player pays the larger part of an odd bank.</summary>
    private static ItemAmount Half(ItemAmount amount) =>
        new(amount.Item, amount.Item!.Dividable ? amount.Amount / 2 : decimal.Ceiling(amount.Amount / 2));
}

/// <summary>Pays the winner.</summary>
public sealed class InboxAllocateStakes(bool win, string? id, string? sender) : InboxStakesCommand(id, sender)
{
    [JsonProperty] private bool _win = win;

    protected override string CalculateSign() => $"{Id}{_win}";

    protected override void Execute()
    {
        if (!_win)
        {
            Log.Debug("Player will lose their stake.");
            return;
        }

        var stakes = Context.PlayerState.StakesState;
        ItemArray bank = [.. stakes.CurrentBank, EntryStake.Multiply(2m)];
        Log.Debug($"Player won the betting: {bank}");
        Give(bank, nameof(InboxAllocateStakes));
        stakes.CurrentBank = [];
    }
}

/// <summary>Returns the entry stake if the duel is cancelled.</summary>
public sealed class InboxReturnPlayerStakes(string? id, string? sender) : InboxStakesCommand(id, sender)
{
    protected override void Execute()
    {
        Log.Debug($"Returning player entry stake: {EntryStake}");
        Give([EntryStake], nameof(InboxConfirmPlayerStakes));
    }
}
