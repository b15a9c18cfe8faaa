using System.Globalization;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Net;
using Vantra;

namespace QVX.Race;

/// <summary>A race against a player whom the back end has found, on the server that it has started for the two.</summary>
public sealed class RemoteServerDragRaceProvider : OnlineDragRaceProvider
{
    /// <summary>Matchmaking mode for a race that is started directly in its scene: the rival is a driver of the simulated city.</summary>
    private const string LobbyMode = "solo";

    private (int MinLatency, int MaxLatency, int LostChance)? _lobby;

    /// <exception cref="FormatException">The server's port is no number.</exception>
    public static RemoteServerDragRaceProvider JoinToRemoteServer(string playerId, PvpServerStartedEvent server)
    {
        var provider = new RemoteServerDragRaceProvider();
        provider.Connect(playerId, server, default);
        return provider;
    }

    /// <summary>For developers: joins a server that they have started themselves.</summary>
    public static RemoteServerDragRaceProvider JoinToRemoteServer(string playerId, string ip, int port, int minLatency, int maxLatency, int lostChance)
    {
        var provider = new RemoteServerDragRaceProvider();
        provider.SetupClient(playerId, new RemoteRaceServerProvider(NetCommon.DefaultKey, ip, port), minLatency, maxLatency, lostChance);
        return provider;
    }

    /// <summary>For developers: lets the back end find a rival and a server when the scene starts its race.</summary>
    public static RemoteServerDragRaceProvider JoinToServerByLobby(int minLatency, int maxLatency, int lostChance) =>
        new() { _lobby = (minLatency, maxLatency, lostChance) };

    public override void StartDebug(RaceClient.CarParams playerCar, RaceClient.CarParams opponentCar, Action<float, bool, bool> onStart)
    {
        if (_lobby is null) base.StartDebug(playerCar, opponentCar, onStart);
        else StartByLobby(_lobby.Value, onStart).Forget();
    }

    private async Task StartByLobby((int MinLatency, int MaxLatency, int LostChance) connection, Action<float, bool, bool> onStart)
    {
        var player = Services.User.Id ?? throw new InvalidOperationException("Finding a race needs a player who is signed in.");
        var match = await Services.Server.StartMatching(player, Services.User.CurrentCar!.Id, LobbyMode, isBotRace: true);
        if (!match.Success) throw new InvalidOperationException($"No race was found: {match.ErrorMessage}");
        var server = await Services.Server.WaitForServerToStart(match.MatchId!);
        Connect(player, server, connection);
        Start(onStart);
    }

    private void Connect(string playerId, PvpServerStartedEvent server, (int MinLatency, int MaxLatency, int LostChance) connection)
    {
        var port = int.Parse(server.Port!, CultureInfo.InvariantCulture);
        SetupClient(playerId, new RemoteRaceServerProvider(server.ClientKey!, server.Ip!, port), connection.MinLatency, connection.MaxLatency, connection.LostChance);
    }
}
