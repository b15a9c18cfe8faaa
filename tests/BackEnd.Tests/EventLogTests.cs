using QVX.BackEnd;
using QVX.Cloud.Shared;

namespace QVX.Tests;

public sealed class EventLogTests
{
    /// <summary>The client still returns receipts of the back end that ran before. The last message has not reached it.</summary>
    [Fact]
    public async Task AReceiptDeletesOnlyItsOwnMessage()
    {
        var time = new ManualTime();
        var (_, old) = await Tell();
        time.Advance(TimeSpan.FromSeconds(1));
        var (queue, _) = await Tell();
        await queue.Delete(old);
        time.Advance(TimeSpan.FromSeconds(31));
        Assert.Single(await Receive(queue));

        async Task<(IMessageQueue Queue, QueuedMessage Message)> Tell()
        {
            var log = new EventLog(time);
            var queue = log.Listen("a player");
            log.Append("a player", "news");
            return (queue, Assert.Single(await Receive(queue)));
        }
    }

    [Fact]
    public async Task AMessageThatGotLostComesAgainAlsoWhenTheClockIsSetBack()
    {
        var time = new ManualTime();
        var log = new EventLog(time);
        var queue = log.Listen("a player");
        log.Append("a player", "news");
        Assert.Single(await Receive(queue));
        time.Sleep(TimeSpan.FromHours(-2));
        time.Advance(TimeSpan.FromSeconds(31));
        Assert.Single(await Receive(queue));
    }

    /// <summary>Without a wait for what has not come.</summary>
    private static Task<IReadOnlyList<QueuedMessage>> Receive(IMessageQueue queue) => queue.Receive(new CancellationToken(canceled: true));
}
