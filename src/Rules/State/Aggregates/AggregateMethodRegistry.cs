using System.Collections.Frozen;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace QVX.Cloud.Shared.Aggregates;

/// <summary>Maps commands and events to the methods of an aggregate. Built once for each type of aggregate and read-only afterwards.</summary>
public sealed class AggregateMethodRegistry<T>
{
    private AggregateMethodRegistry(FrozenDictionary<Type, Executor> executors, FrozenDictionary<Type, Action<T, IAggregateEvent>> applicators) =>
        (Executors, Applicators) = (executors, applicators);

    /// <summary>Converts a command into its event, or returns null.</summary>
    public delegate Task<IAggregateEvent<T>?> Executor(T aggregate, IAggregateCommand command);

    /// <summary>Executors by the type of the command. Commands without an executor are handled only by the back end.</summary>
    public FrozenDictionary<Type, Executor> Executors { get; }

    /// <summary>By the exact type of the event.</summary>
    public FrozenDictionary<Type, Action<T, IAggregateEvent>> Applicators { get; }

    public sealed class Builder
    {
        private readonly List<(Type CommandType, Executor Executor)> _executors = [];
        private readonly Dictionary<Type, Action<T, IAggregateEvent>> _applicators = [];

        /// <summary>Registers an executor for a type of command and its derived types. Earlier registrations take precedence.</summary>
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
