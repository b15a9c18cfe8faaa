using System.Net;

namespace QVX.Cloud.Shared.Remote.Local;

/// <summary>Serves requests in the small HTTP servers of the game and its tools.</summary>
public static class HttpListening
{
    /// <summary>Serves all requests concurrently, until the listener is closed.</summary>
    /// <param name="serve">Handles a request. It is not awaited, so it must handle its own errors.</param>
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
                // Closed, or a client that disconnected before it had sent anything.
            }
        }
    }
}
