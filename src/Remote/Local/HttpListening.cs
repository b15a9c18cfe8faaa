using System.Net;

namespace QVX.Cloud.Shared.Remote.Local;

/// <summary>What the small servers of game and tools begin with.</summary>
public static class HttpListening
{
    /// <summary>Each request is served on a thread of its own. Ends when the listener is closed.</summary>
    /// <param name="serve">Nobody waits for it, or hears of its errors.</param>
    public static async Task ServeAll(this HttpListener listener, Func<HttpListenerContext, Task> serve)
    {
        while (listener.IsListening)
        {
            try
            {
                var request = await listener.GetContextAsync().ConfigureAwait(false);
                _ = Task.Run(() => serve(request));
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                // Closed, or a client that left before it had said anything.
            }
        }
    }
}
