using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>A player's command for one of the cars.</summary>
public abstract class CarActionCommand(string? carObjectId) : Command
{
    [JsonProperty] public string? CarObjectId { get; set; } = carObjectId;

    /// <summary>Found by the check, like everything that comes from it.</summary>
    protected CarStateObject Car { get; private set; } = null!;

    public CarState CarState => Car.State;
    public CarBalance CarBalance => CarState.Balance;

    protected override bool Check() => (Car = Context.PlayerContext.FindCarObjectById(CarObjectId)!) is not null;

    protected override void Execute() => MarkDirty(Car);
}

/// <inheritdoc cref="AdminCommand"/>
public abstract class AdminCarCommand(string? carObjectId, string? sender) : AdminCommand(sender)
{
    [JsonProperty] public string? CarObjectId { get; set; } = carObjectId;

    /// <inheritdoc cref="CarActionCommand.Car"/>
    protected CarStateObject Car { get; private set; } = null!;

    public CarState CarState => Car.State;
    public CarBalance CarBalance => CarState.Balance;

    protected override bool Check() => (Car = Context.PlayerContext.FindCarObjectById(CarObjectId)!) is not null;

    protected override void Execute() => MarkDirty(Car);
}

/// <summary>A command of the back end for one of the player's cars.</summary>
public abstract class InboxCarCommand(string? carObjectId, string? id, string? sender) : InboxCommand(id, sender)
{
    [JsonProperty] public string? CarObjectId { get; set; } = carObjectId;

    /// <inheritdoc cref="CarActionCommand.Car"/>
    protected CarStateObject Car { get; private set; } = null!;

    public CarState CarState => Car.State;

    /// <summary>The car's balance id.</summary>
    public string? CarId => CarState.ExternalId;

    protected override bool Check() => (Car = Context.PlayerContext.FindCarObjectById(CarObjectId)!) is not null;

    /// <summary>How long a job takes in the workshop. False when no date is so late.</summary>
    protected bool TryGetDuration(TimeSpan usual, float workshopsFactor, out TimeSpan duration)
    {
        duration = TimeSpanExtensions.Multiply(usual, workshopsFactor);
        return workshopsFactor >= 0 && duration <= DateTime.MaxValue - IssueTime;
    }
}
