using System.Net;

namespace Lanternfold.EventTracker;

/// <summary>Writes events to the buffer, and sends what is in it. Both happen on the scheduler, in the order in which they were asked for.</summary>
public sealed class EventCollector(IEventBuffer buffer, IEventRemote remote, IEventAttributesProvider provider, TaskScheduler scheduler) : IEventCollector
{
    public Task Track(string evt, TimeSpan timestamp, IEventAttributes? attributes)
    {
        var tracked = new Event(evt, timestamp, provider.GetAttributes(attributes));
        return Start(() =>
        {
            buffer.Stash(tracked);
            return Task.CompletedTask;
        });
    }

    public Task Flush() => Start(async () =>
    {
        try
        {
            await remote.Submit(buffer.Flush()); // new events can be written meanwhile; the code below is on the scheduler again
            buffer.Clear();
        }
        catch (Exception e)
        {
            Logging.Error(e);
            if (ShouldRetry(e)) buffer.Return();
            throw;
        }
    });

    /// <summary>Whether to send a batch again. After a timeout or a broken connection it may have arrived; a rejected one would block the rest.</summary>
    private static bool ShouldRetry(Exception exception) => exception is
        HttpRequestException { StatusCode: not (null or HttpStatusCode.BadRequest or HttpStatusCode.RequestEntityTooLarge or HttpStatusCode.UnprocessableEntity) } or
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError or HttpRequestError.ConnectionError or HttpRequestError.SecureConnectionError };

    private Task Start(Func<Task> work) => Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.None, scheduler).Unwrap();
}
