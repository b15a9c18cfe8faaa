using System.Net;
using System.Net.Sockets;

namespace QVX.Tests;

internal static class FreePort
{
    /// <summary>Below the ports that systems give to whoever asks for any: no connection takes it before the test does.</summary>
    private const int First = 20_000, Count = 12_000;

    /// <summary>A port of this machine that nobody listens on.</summary>
    public static int Find()
    {
        while (true)
        {
            var port = First + Random.Shared.Next(Count);
            try
            {
                using var listener = new TcpListener(IPAddress.Loopback, port);
                listener.Start();
                return port;
            }
            catch (SocketException) { } // taken
        }
    }

    public static Uri Address() => new($"http://127.0.0.1:{Find()}/");
}
