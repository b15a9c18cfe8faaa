using System.Net;
using System.Net.Sockets;

namespace QVX.Net;

/// <summary>
/// A bad network on one machine. Of what a client sends it drops some and holds the rest back, each datagram for a time of its own, so
/// that they also overtake one another. The server's answers pass untouched. The same seed treats the same datagrams alike.
/// </summary>
public sealed class LatencyRelay : IDisposable
{
    /// <param name="MinLatency">Milliseconds.</param>
    /// <param name="MaxLatency">Milliseconds.</param>
    /// <param name="LostChance">Percent of the datagrams.</param>
    public sealed record Conditions(int MinLatency, int MaxLatency, int LostChance, int Seed = 0);

    private readonly Socket _near;
    private readonly Socket _far;
    private readonly CancellationTokenSource _end = new();
    private readonly TimeSpan _longestWay;
    private EndPoint? _client;

    public LatencyRelay(string host, int port, Conditions conditions)
    {
        var address = Dns.GetHostAddresses(host).OrderBy(a => a.AddressFamily).First();
        _near = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        _near.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        _far = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
        _far.Connect(address, port);
        _longestWay = TimeSpan.FromMilliseconds(conditions.MaxLatency + 100);
        _end.Token.Register(() =>
        {
            _near.Dispose();
            _far.Dispose();
        });
        _ = Relay(_near, data => _far.SendAsync(data), conditions);
        _ = Relay(_far, data => _near.SendToAsync(data, _client!), new Conditions(0, 0, 0));
    }

    /// <summary>Where the client connects to, on loopback.</summary>
    public int Port => ((IPEndPoint)_near.LocalEndPoint!).Port;

    /// <summary>Lets the client's last words through first.</summary>
    public void Dispose() => _end.CancelAfter(_longestWay);

    private async Task Relay(Socket from, Func<byte[], Task<int>> send, Conditions conditions)
    {
        var random = new Random(conditions.Seed);
        var buffer = new byte[ushort.MaxValue];
        var sender = new IPEndPoint(from.AddressFamily == AddressFamily.InterNetwork ? IPAddress.Any : IPAddress.IPv6Any, 0);
        while (!_end.IsCancellationRequested)
        {
            try
            {
                var received = await from.ReceiveFromAsync(buffer, sender, _end.Token).ConfigureAwait(false);
                if (from == _near) _client = received.RemoteEndPoint;
                bool lost = random.Next(100) < conditions.LostChance;
                int delay = random.Next(conditions.MinLatency, Math.Max(conditions.MinLatency, conditions.MaxLatency) + 1);
                if (!lost) _ = Deliver(buffer[..received.ReceivedBytes], delay, send);
            }
            catch (SocketException)
            {
                // The server is not there yet, or no longer: the next datagram tells.
            }
            catch (Exception e) when (e is OperationCanceledException or ObjectDisposedException)
            {
                return;
            }
        }
    }

    private async Task Deliver(byte[] data, int delay, Func<byte[], Task<int>> send)
    {
        try
        {
            if (delay > 0) await Task.Delay(delay, _end.Token).ConfigureAwait(false);
            await send(data).ConfigureAwait(false);
        }
        catch (Exception e) when (e is SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // A datagram may be lost.
        }
    }
}
