namespace QVX.Race;

/// <summary>The address of a race server, and the key that it accepts.</summary>
public readonly record struct GameServerAddress(string Ip, int Port, string Key);

public interface IRaceServerProvider
{
    GameServerAddress GetServerAddress();
}

/// <summary>The server that the back end has started for a match.</summary>
public sealed class RemoteRaceServerProvider(string key, string ip, int port) : IRaceServerProvider
{
    public GameServerAddress GetServerAddress() => new(ip, port, key);
}
