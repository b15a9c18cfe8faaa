using System.Net;
using System.Net.Sockets;

namespace QVX.Cloud.Shared.Remote.Local;

/// <summary>Serves requests in the small HTTP servers of the game and its tools.</summary>
public static class HttpListenerExtensions
{
    /// <summary>
    /// Starts a listener for which clients may be waiting. If one connects while the runtime opens the port, the process crashes. That
    /// moment is much shorter once the code has run, so a first listener opens a port that no client knows.
    /// </summary>
    public static void StartWarm(this HttpListener listener)
    {
        using (var first = new HttpListener())
        {
            first.Prefixes.Add($"http://{IPAddress.Loopback}:{FindFreePort()}/");
            try
            {
                first.Start();
            }
            catch (HttpListenerException) { } // another program has taken the port meanwhile
        }
        listener.Start();
    }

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

    private static int FindFreePort()
    {
        using var socket = new TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }
}
