using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>A player's command for one of the cars.</summary>
public abstract class CarActionCommand(string? carObjectId) : Command
{
    [JsonProperty] public string? CarObjectId { get; set; } = carObjectId;

    /// <summary>Set by the check, like everything derived from it.</summary>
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

    /// <summary>The id of the car's model.</summary>
    public string? CarId => CarState.ExternalId;

    protected override bool Check() => (Car = Context.PlayerContext.FindCarObjectById(CarObjectId)!) is not null;

    /// <summary>Calculates how long a job takes in the workshop. Returns false if the end would be out of the range of dates.</summary>
    protected bool TryGetDuration(TimeSpan usual, float workshopsFactor, out TimeSpan duration)
    {
        duration = TimeSpanExtensions.Multiply(usual, workshopsFactor);
        return workshopsFactor >= 0 && duration <= DateTime.MaxValue - IssueTime;
    }
}
