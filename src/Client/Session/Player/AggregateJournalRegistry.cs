using QVX.Cloud.Shared.Aggregates;

namespace QVX;

/// <summary>The journals of this client, by the addresses of their aggregates.</summary>
public sealed class AggregateJournalRegistry
{
    private readonly Dictionary<string, object> _registry = [];

    /// <summary>Takes the place of an earlier one.</summary>
    public void Register<TAggregate>(string address, IAggregateJournal<TAggregate> journal) where TAggregate : IAggregate =>
        _registry[address] = journal;

    /// <exception cref="KeyNotFoundException">No journal is registered.</exception>
    /// <exception cref="InvalidCastException">The journal is one for another kind of aggregate.</exception>
    public IAggregateJournal<TAggregate> GetRegistered<TAggregate>(string address) where TAggregate : IAggregate =>
        _registry.TryGetValue(address, out var journal)
            ? (IAggregateJournal<TAggregate>)journal
            : throw new KeyNotFoundException($"No aggregate journal has been registered for {address}");

    public void Unregister(string address) => _registry.Remove(address);
}
