using System.Net.Sockets;
using LiteNetLib;
using QVX.Net;

namespace QVX.Tests.Online;

/// <summary>
/// Connects servers and clients in one process, on the test's clock. Messages are delayed, reordered and lost, but each delivery method
/// keeps its guarantees as on a real network.
/// </summary>
public sealed class VirtualNetwork(TimeProvider time, int minLatency = 0, int maxLatency = 0, int lostPercent = 0, int seed = 1)
{
    private readonly Random _random = new(seed);
    private readonly Dictionary<int, Host> _listening = [];

    /// <summary>The last port that was assigned automatically.</summary>
    private int _lastPort = 50_000;

    public IPeerHost CreateHost() => new Host(this);

    /// <summary>Simulates that the machine running the servers has gone.</summary>
    public void StopServers()
    {
        foreach (var server in _listening.Values.ToArray()) server.Stop();
    }

    private double Now => time.GetTimestamp() / (double)TimeSpan.TicksPerMillisecond;

    private bool IsLost => _random.Next(100) < lostPercent;

    private double Latency => minLatency + (maxLatency - minLatency) * _random.NextDouble();

    private sealed class Host(VirtualNetwork network) : IPeerHost
    {
        private readonly List<Link> _links = [];
        private readonly PriorityQueue<Action, (double, long)> _events = new();
        private IPeerEvents _listener = null!;
        private Predicate<string> _isKey = _ => false;
        private long _order;

        public bool IsRunning { get; private set; }
        public int LocalPort { get; private set; }
        public IReadOnlyCollection<IRacePeer> Peers => [.. _links];
        public string Statistics => "";

        public void Listen(IPeerEvents events, int port, Predicate<string> isKey, bool loopbackOnly)
        {
            (_listener, _isKey, LocalPort, IsRunning) = (events, isKey, port > 0 ? port : ++network._lastPort, true);
            network._listening.Add(LocalPort, this);
        }

        public void Connect(IPeerEvents events, string host, int port, string key)
        {
            (_listener, IsRunning) = (events, true);
            var near = new Link(network, this, key);
            _links.Add(near);
            if (!network._listening.TryGetValue(port, out var server) || !server._isKey(key))
            {
                near.End(server is null ? DisconnectReason.HostUnreachable : DisconnectReason.ConnectionRejected);
                return;
            }
            var far = new Link(network, server, key);
            (near.Other, far.Other) = (far, near);
            server._links.Add(far);
            far.Happens(server._listener.PeerConnected, network.Latency);
            near.Happens(_listener.PeerConnected, 2 * network.Latency);
        }

        public void Poll()
        {
            while (IsRunning && _events.TryPeek(out var happening, out var due) && due.Item1 <= network.Now)
            {
                _events.Dequeue();
                happening();
            }
        }

        public void Stop()
        {
            IsRunning = false;
            network._listening.Remove(LocalPort);
            foreach (var link in _links.ToArray()) link.Disconnect();
            _links.Clear();
        }

        private sealed class Link(VirtualNetwork network, Host host, string key) : IRacePeer
        {
            private readonly Dictionary<(byte, DeliveryMethod), (long Sent, long Arrived, double LastDue)> _channels = [];
            private bool _isOver;

            /// <summary>Null if nobody has answered.</summary>
            public Link? Other { get; set; }
            public int Id => host._links.IndexOf(this);
            public string Key => key;
            public bool IsConnected => !_isOver;
            public int Ping => 0;
            public float MillisecondsSinceLastPacket => 0;

            public void Happens(Action<IRacePeer> handler, double delay) =>
                At(network.Now + delay, () => { if (!_isOver) handler(this); });

            public void End(DisconnectReason reason) => At(network.Now + network.Latency, () =>
            {
                if (_isOver) return;
                _isOver = true;
                host._links.Remove(this);
                host._listener.PeerDisconnected(this, reason, SocketError.Success);
            });

            /// <summary>Discards all messages on their way to the other end.</summary>
            public void Disconnect()
            {
                if (_isOver) return;
                _isOver = true;
                host._links.Remove(this);
                Other?.End(DisconnectReason.RemoteConnectionClose);
            }

            public void Send(ReadOnlySpan<byte> data, byte channel, DeliveryMethod delivery) =>
                Travel(data.ToArray(), (channel, delivery), ++Channel((channel, delivery)).Sent);

            private void Travel(byte[] data, (byte, DeliveryMethod Delivery) channel, long number)
            {
                if (_isOver || Other is not { _isOver: false } other) return;
                bool isReliable = channel.Delivery is DeliveryMethod.ReliableOrdered or DeliveryMethod.ReliableSequenced;
                double due = network.Now + network.Latency;
                while (isReliable && network.IsLost) due += 2 * network.Latency + 25;
                if (!isReliable && network.IsLost) return;
                if (channel.Delivery == DeliveryMethod.ReliableOrdered) due = Channel(channel).LastDue = Math.Max(due, Channel(channel).LastDue);

                other.At(due, () => other.Arrive(data, channel, number));
            }

            private void At(double due, Action happening) => host._events.Enqueue(happening, (due, host._order++));

            private void Arrive(byte[] data, (byte, DeliveryMethod Delivery) channel, long number)
            {
                bool isSequenced = channel.Delivery is DeliveryMethod.Sequenced or DeliveryMethod.ReliableSequenced;
                if (_isOver || (isSequenced && number < Channel(channel).Arrived)) return;
                Channel(channel).Arrived = number;
                host._listener.Received(this, data);
            }

            private ref (long Sent, long Arrived, double LastDue) Channel((byte, DeliveryMethod) channel) =>
                ref System.Runtime.InteropServices.CollectionsMarshal.GetValueRefOrAddDefault(_channels, channel, out _);
        }
    }
}
