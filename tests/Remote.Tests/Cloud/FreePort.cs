using System.Net;
using System.Net.Sockets;

namespace QVX.Tests.Cloud;

internal static class FreePort
{
    /// <summary>An address on this machine that nobody listens on.</summary>
    public static Uri Address()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return new Uri($"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/");
    }
}
