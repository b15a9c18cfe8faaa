namespace QVX.Cloud.Shared.Aggregates;

/// <summary>
/// Something with an address and a state, which changes in two steps: an executor converts a command into an event without
/// changing anything, and an applicator applies the event to the state. Client and back end run the same steps.
/// </summary>
public interface IAggregate
{
    /// <summary>Null until the aggregate is loaded.</summary>
    string? Address { get; set; }
}

public interface IAggregate<TState> : IAggregate where TState : class
{
    /// <summary>Null if there is no state yet: for a player who has never played, or a match before its first event.</summary>
    TState? State { get; set; }
}

/// <summary>An aggregate that declares which of its methods handle which commands and events.</summary>
public interface IAggregateMethods<TAggregate> where TAggregate : IAggregateMethods<TAggregate>
{
    static abstract AggregateMethodRegistry<TAggregate> Methods { get; }
}
