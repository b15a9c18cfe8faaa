using System.Net;
using System.Net.Sockets;

namespace QVX.Tests;

internal static class FreePort
{
    /// <summary>Below the range from which systems assign ports, so that no other connection takes a port before the test does.</summary>
    private const int First = 20_000, Count = 12_000;

    /// <summary>Finds a free port on this machine.</summary>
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
            catch (SocketException) { } // in use
        }
    }

    public static Uri Address() => new($"http://127.0.0.1:{Find()}/");
}
