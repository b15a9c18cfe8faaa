using System.Collections.Concurrent;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX.BackEnd;

/// <summary>What the back end tells by itself, by the name of the queue: the latest messages, for any number of listeners.</summary>
public sealed class EventLog(TimeProvider time)
{
    /// <summary>Whoever has missed more sees a gap in the numbers, and loads anew.</summary>
    private const int Kept = 1024;

    /// <summary>Listeners ask every second; a connection that breaks makes them wait longer.</summary>
    private static readonly TimeSpan Present = TimeSpan.FromSeconds(20);

    private readonly ConcurrentDictionary<string, Channel> _channels = [];

    public void Append(string queue, string body) => Open(queue).Append(body);

    public void Append(string queue, AggregateEventEnvelop envelope) => Append(queue, Convert.ToBase64String(Serializer.ToBinary(envelope)));

    /// <summary>Begins with the next message.</summary>
    public IMessageQueue Listen(string queue) => new EventQueue(Open(queue), time);

    /// <param name="isMeant">By the name of the queue.</param>
    public bool IsAnybodyListening(Func<string, bool> isMeant) =>
        _channels.Any(channel => isMeant(channel.Key) && channel.Value.Asked is { } asked && time.GetUtcNow() - asked < Present);

    public bool IsListening(string queue, TimeSpan lately) => _channels.TryGetValue(queue, out var channel) && time.GetUtcNow() - channel.Asked <= lately;

    private Channel Open(string queue) => _channels.GetOrAdd(queue, _ => new Channel(time.GetUtcNow().Ticks));

    /// <param name="first">Another one for each back end: a listener still returns receipts of the one before, and would delete what he has not got.</param>
    internal sealed class Channel(long first)
    {
        private readonly Queue<(long Number, string Body)> _messages = [];
        private TaskCompletionSource _next = NewSignal();

        public long Last { get; private set; } = first;

        /// <summary>When somebody has last asked for messages; null when nobody ever has.</summary>
        public DateTimeOffset? Asked { get; set; }

        public void Append(string body)
        {
            TaskCompletionSource told;
            lock (_messages)
            {
                _messages.Enqueue((++Last, body));
                if (_messages.Count > Kept) _messages.Dequeue();
                (told, _next) = (_next, NewSignal());
            }
            told.SetResult();
        }

        /// <summary>What is later than the number, and the signal for what comes after it.</summary>
        public (List<(long Number, string Body)> Messages, Task Next) ReadAfter(long number)
        {
            lock (_messages) return ([.. _messages.Where(message => message.Number > number)], _next.Task);
        }

        private static TaskCompletionSource NewSignal() => new(TaskCreationOptions.RunContinuationsAsynchronously);
    }
}
