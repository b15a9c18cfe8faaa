using Newtonsoft.Json;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>A change made by a member of the staff.</summary>
public abstract class AdminCommand(string? sender) : Command
{
    /// <summary>Who issued the command.</summary>
    [JsonProperty] public string? Sender { get; set; } = sender;
}

/// <param name="itemAmount">A negative amount is removed.</param>
public sealed class AdminAdjustCurrencyCommand(ItemAmount itemAmount, string? sender) : AdminCommand(sender)
{
    [JsonProperty] public ItemAmount ItemAmount { get; set; } = itemAmount;

    protected override bool Check() => ItemAmount.TryResolve(Context.GameBalance);

    protected override void Execute() => Context.Inventory.Adjust(ItemAmount, ItemSourceType.Admin, Sender);
}

public sealed class AdminChangeUserEloRatingCommand(int rating, string? sender) : AdminCommand(sender)
{
    [JsonProperty] public int Rating { get; set; } = rating;

    protected override void Execute() => Context.PlayerState.EloRating = Rating;
}

public sealed class AdminChangeUserNameCommand(string? name, string? sender) : AdminCommand(sender)
{
    [JsonProperty] public string? Name { get; set; } = name;

    protected override bool Check() => !string.IsNullOrWhiteSpace(Name);

    protected override void Execute() => Context.PlayerState.Name = Name!;
}

/// <summary>Makes the back end grant the item at the publisher. Does not change the player's state.</summary>
public sealed class AdminGrantOrvaneItemCommand(string? externalId, string? sender) : AdminCommand(sender)
{
    [JsonProperty] public string? ExternalId { get; set; } = externalId;

    protected override void Execute() { }
}

/// <summary>Makes all missions end earlier.</summary>
public sealed class AdminSkipDailyEventsCommand(int daysCount, string? sender) : AdminCommand(sender)
{
    [JsonProperty] public int DaysCount { get; set; } = daysCount;

    protected override void Execute()
    {
        foreach (var mission in Context.PlayerState.MissionsState.Missions) mission.ValidUntil -= TimeSpan.FromDays(DaysCount);
    }
}
