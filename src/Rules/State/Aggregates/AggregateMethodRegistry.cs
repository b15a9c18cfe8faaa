using System.Collections.Frozen;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace QVX.Cloud.Shared.Aggregates;

/// <summary>Finds an aggregate's operation for a command or an event. Built once for each kind of aggregate, then only read.</summary>
public sealed class AggregateMethodRegistry<T>
{
    private AggregateMethodRegistry(FrozenDictionary<Type, Executor> executors, FrozenDictionary<Type, Action<T, IAggregateEvent>> applicators) =>
        (Executors, Applicators) = (executors, applicators);

    /// <summary>Turns a command into its event, or into none.</summary>
    public delegate Task<IAggregateEvent<T>?> Executor(T aggregate, IAggregateCommand command);

    /// <summary>By the type of the command. A type that is missing here is served by the back end alone.</summary>
    public FrozenDictionary<Type, Executor> Executors { get; }

    /// <summary>By the exact type of the event.</summary>
    public FrozenDictionary<Type, Action<T, IAggregateEvent>> Applicators { get; }

    public sealed class Builder
    {
        private readonly List<(Type CommandType, Executor Executor)> _executors = [];
        private readonly Dictionary<Type, Action<T, IAggregateEvent>> _applicators = [];

        /// <summary>Serves the commands of a type and of those derived from it, unless an earlier line does.</summary>
        public Builder Executes<TCommand>(Func<T, TCommand, IAggregateEvent<T>?> execute) where TCommand : IAggregateCommand =>
            Executes<TCommand>((aggregate, command) => Task.FromResult(execute(aggregate, command)));

        /// <inheritdoc cref="Executes{TCommand}(Func{T, TCommand, IAggregateEvent{T}})"/>
        public Builder Executes<TCommand>(Func<T, TCommand, Task<IAggregateEvent<T>?>> execute) where TCommand : IAggregateCommand
        {
            _executors.Add((typeof(TCommand), (aggregate, command) => execute(aggregate, (TCommand)command)));
            return this;
        }

        /// <exception cref="ArgumentException">The event already has an applicator.</exception>
        public Builder Applies<TEvent>(Action<T, TEvent> apply) where TEvent : IAggregateEvent
        {
            _applicators.Add(typeof(TEvent), (aggregate, evt) => apply(aggregate, (TEvent)evt));
            return this;
        }

        public AggregateMethodRegistry<T> Build() => new(
            MarkedTypesLocator<IAggregateCommand>.Types
                .Select(type => (Type: type, _executors.Find(entry => entry.CommandType.IsAssignableFrom(type)).Executor))
                .Where(found => found.Executor is not null)
                .ToFrozenDictionary(found => found.Type, found => found.Executor),
            _applicators.ToFrozenDictionary());
    }
}
