using System.Collections.Concurrent;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX.BackEnd;

/// <summary>Keeps the latest messages of each event queue, by queue name, for any number of listeners.</summary>
public sealed class EventLog(TimeProvider time)
{
    /// <summary>A listener that has missed more sees a gap in the numbers and reloads the state.</summary>
    private const int Kept = 1024;

    /// <summary>Listeners poll every second, but a weak connection may interrupt them for a while.</summary>
    private static readonly TimeSpan OnlineTimeout = TimeSpan.FromSeconds(20);

    private readonly ConcurrentDictionary<string, Channel> _channels = [];

    public void Append(string queue, string body) => Open(queue).Append(body);

    public void Append(string queue, AggregateEventEnvelop envelope) => Append(queue, Convert.ToBase64String(Serializer.ToBinary(envelope)));

    /// <summary>Opens a queue that begins with the next message.</summary>
    public IMessageQueue Listen(string queue) => new EventQueue(Open(queue), time);

    /// <param name="filter">Selects queues by name.</param>
    public bool IsAnybodyListening(Func<string, bool> filter) =>
        _channels.Any(channel => filter(channel.Key) && channel.Value.LastPolled is { } asked && time.GetElapsedTime(asked) < OnlineTimeout);

    public bool IsListening(string queue, TimeSpan within) =>
        _channels.TryGetValue(queue, out var channel) && channel.LastPolled is { } asked && time.GetElapsedTime(asked) <= within;

    private Channel Open(string queue) => _channels.GetOrAdd(queue, _ => new Channel(time.GetUtcNow().Ticks));

    /// <param name="first">Different on every run: listeners may still return receipts from an earlier run, and these must not delete new messages.</param>
    internal sealed class Channel(long first)
    {
        private readonly Queue<(long Number, string Body)> _messages = [];
        private TaskCompletionSource _next = NewSignal();

        public long Last { get; private set; } = first;

        /// <summary>The monotonic timestamp of the last poll; null if there was none.</summary>
        public long? LastPolled { get; set; }

        public void Append(string body)
        {
            TaskCompletionSource signal;
            lock (_messages)
            {
                _messages.Enqueue((++Last, body));
                if (_messages.Count > Kept) _messages.Dequeue();
                (signal, _next) = (_next, NewSignal());
            }
            signal.SetResult();
        }

        /// <summary>Returns the messages after a number, and a task that completes with the next one.</summary>
        public (List<(long Number, string Body)> Messages, Task Next) ReadAfter(long number)
        {
            lock (_messages) return ([.. _messages.Where(message => message.Number > number)], _next.Task);
        }

        private static TaskCompletionSource NewSignal() => new(TaskCreationOptions.RunContinuationsAsynchronously);
    }
}
