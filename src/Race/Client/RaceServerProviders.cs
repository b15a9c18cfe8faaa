using QVX.Net;

namespace QVX.Race;

/// <summary>Where a race server is and what opens it.</summary>
public readonly record struct GameServerAddress(string Ip, int Port, string Key);

public interface IRaceServerProvider
{
    GameServerAddress GetServerAddress();
}

/// <summary>The server inside this game.</summary>
public sealed class NaiveRaceServerProvider : IRaceServerProvider
{
    private const string LoopbackHost = "127.0.0.1";

    public GameServerAddress GetServerAddress() => new(LoopbackHost, NetCommon.DefaultPort, NetCommon.DefaultKey);
}

/// <summary>The server that the back end has started for a match.</summary>
public sealed class RemoteRaceServerProvider(string key, string ip, int port) : IRaceServerProvider
{
    public GameServerAddress GetServerAddress() => new(ip, port, key);
}
