namespace QVX.Cloud.Shared.Aggregates;

/// <summary>
/// Something with an address and a state that changes in two steps only: an executor turns a command into an event and
/// changes nothing, an applicator changes the state by the event. Client and back end run the same steps.
/// </summary>
public interface IAggregate
{
    /// <summary>Null until the aggregate is loaded.</summary>
    string? Address { get; set; }
}

public interface IAggregate<TState> : IAggregate where TState : class
{
    /// <summary>Null while there is none yet: a player who has never played, a match before its first event.</summary>
    TState? State { get; set; }
}

/// <summary>An aggregate that says which of its operations serve which commands and events.</summary>
public interface IAggregateMethods<TAggregate> where TAggregate : IAggregateMethods<TAggregate>
{
    static abstract AggregateMethodRegistry<TAggregate> Methods { get; }
}
