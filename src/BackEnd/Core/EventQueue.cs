using System.Globalization;
using QVX.Cloud.Shared;

namespace QVX.BackEnd;

/// <summary>One listener's read position in the event log. Used by one thread at a time.</summary>
internal sealed class EventQueue(EventLog.Channel channel, TimeProvider time) : IMessageQueue
{
    private const int MaxMessages = 10;

    private static readonly TimeSpan LongPollTime = TimeSpan.FromSeconds(1);

    /// <summary>Messages that are not deleted within this time are delivered again.</summary>
    private static readonly TimeSpan Retention = TimeSpan.FromSeconds(30);

    private readonly SortedDictionary<long, (string Body, long Since)> _handedOut = [];
    private long _last = channel.Last;

    public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
    {
        var messages = Take(out var next);
        if (messages is not []) return messages;

        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        // The caller may be on a game thread, where each continuation waits for a frame.
        await Task.WhenAny(next, Task.Delay(LongPollTime, time, timeout.Token)).ConfigureAwait(false);
        await timeout.CancelAsync().ConfigureAwait(false);
        cancellation.ThrowIfCancellationRequested();
        return Take(out _);
    }

    public Task Delete(QueuedMessage message)
    {
        if (long.TryParse(message.Receipt, NumberStyles.None, CultureInfo.InvariantCulture, out var number))
            lock (_handedOut) _handedOut.Remove(number);
        return Task.CompletedTask;
    }

    private List<QueuedMessage> Take(out Task next)
    {
        lock (_handedOut)
        {
            var now = time.GetTimestamp();
            channel.LastPolled = now;
            var (messages, signal) = channel.ReadAfter(_last);
            next = signal;

            var taken = _handedOut.Where(message => time.GetElapsedTime(message.Value.Since, now) > Retention).Select(message => (Number: message.Key, message.Value.Body))
                .Concat(messages).Take(MaxMessages).ToList();
            foreach (var (number, body) in taken)
            {
                _handedOut[number] = (body, now);
                _last = Math.Max(_last, number);
            }
            return [.. taken.Select(message => new QueuedMessage(message.Number.ToString(CultureInfo.InvariantCulture), message.Body))];
        }
    }
}
