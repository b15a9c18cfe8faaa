using System.Globalization;
using QVX.Cloud.Shared.Aggregate.Events;

namespace QVX.Race;

/// <summary>A race against a player whom the back end has found, on the server that it has started for the two.</summary>
public sealed class RemoteServerDragRaceProvider : OnlineDragRaceProvider
{
    /// <exception cref="FormatException">The server's port is no number.</exception>
    public static RemoteServerDragRaceProvider JoinToRemoteServer(string playerId, PvpServerStartedEvent server)
    {
        var provider = new RemoteServerDragRaceProvider();
        var port = int.Parse(server.Port!, CultureInfo.InvariantCulture);
        provider.SetupClient(playerId, new RemoteRaceServerProvider(server.ClientKey!, server.Ip!, port), 0, 0, 0);
        return provider;
    }
}
