using System.Net;
using System.Net.Sockets;

namespace QVX.Net;

/// <summary>
/// Simulates a bad network on one machine. It drops some of the client's datagrams and delays the others by a random time each, so
/// that their order may change. Those of the server are not affected. The same seed has the same effect on the same datagrams.
/// </summary>
public sealed class LatencyRelay : IDisposable
{
    /// <param name="MinLatency">Milliseconds.</param>
    /// <param name="MaxLatency">Milliseconds.</param>
    /// <param name="LostChance">Percent of the datagrams.</param>
    public sealed record Conditions(int MinLatency, int MaxLatency, int LostChance, int Seed = 0);

    private readonly Socket _clientSocket;
    private readonly Socket _serverSocket;
    private readonly CancellationTokenSource _cancellation = new();
    private readonly TimeSpan _maxDelay;
    private EndPoint? _client;

    public LatencyRelay(string host, int port, Conditions conditions)
    {
        var address = Dns.GetHostAddresses(host).OrderBy(a => a.AddressFamily).First();
        _clientSocket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        _clientSocket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        _serverSocket = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
        _serverSocket.Connect(address, port);
        _maxDelay = TimeSpan.FromMilliseconds(conditions.MaxLatency + 100);
        _cancellation.Token.Register(() =>
        {
            _clientSocket.Dispose();
            _serverSocket.Dispose();
        });
        _ = Relay(_clientSocket, data => _serverSocket.SendAsync(data), conditions);
        _ = Relay(_serverSocket, data => _clientSocket.SendToAsync(data, _client!), new Conditions(0, 0, 0));
    }

    /// <summary>The loopback port that the client connects to.</summary>
    public int Port => ((IPEndPoint)_clientSocket.LocalEndPoint!).Port;

    /// <summary>Stops the relay after the client's last datagrams have been delivered.</summary>
    public void Dispose() => _cancellation.CancelAfter(_maxDelay);

    private async Task Relay(Socket from, Func<byte[], Task<int>> send, Conditions conditions)
    {
        var random = new Random(conditions.Seed);
        var buffer = new byte[ushort.MaxValue];
        var sender = new IPEndPoint(from.AddressFamily == AddressFamily.InterNetwork ? IPAddress.Any : IPAddress.IPv6Any, 0);
        while (!_cancellation.IsCancellationRequested)
        {
            try
            {
                var received = await from.ReceiveFromAsync(buffer, sender, _cancellation.Token).ConfigureAwait(false);
                if (from == _clientSocket) _client = received.RemoteEndPoint;
                bool lost = random.Next(100) < conditions.LostChance;
                int delay = random.Next(conditions.MinLatency, Math.Max(conditions.MinLatency, conditions.MaxLatency) + 1);
                if (!lost) _ = Deliver(buffer[..received.ReceivedBytes], delay, send);
            }
            catch (SocketException)
            {
                // The server is not running yet, or not any more. The next datagram will show it.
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
            if (delay > 0) await Task.Delay(delay, _cancellation.Token).ConfigureAwait(false);
            await send(data).ConfigureAwait(false);
        }
        catch (Exception e) when (e is SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // A datagram may be lost.
        }
    }
}
