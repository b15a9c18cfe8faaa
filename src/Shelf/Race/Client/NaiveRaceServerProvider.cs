using QVX.Net;

namespace QVX.Race;

/// <summary>Returns the address of the server that runs inside this game.</summary>
public sealed class NaiveRaceServerProvider : IRaceServerProvider
{
    private const string LoopbackHost = "127.0.0.1";

    public GameServerAddress GetServerAddress() => new(LoopbackHost, NetCommon.DefaultPort, NetCommon.DefaultKey);
}
