using System.Globalization;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Logger;
using Vantra;

namespace QVX.Race;

/// <summary>A race against a player whom the back end finds, on the server that it starts for the two. For one search and one race.</summary>
public sealed class RemoteServerDragRaceProvider : OnlineDragRaceProvider
{
    private string _playerId = "";
    private bool _isUnwanted;

    /// <summary>Of the last answer, also of a failed one.</summary>
    public string? CurrentMatchId { get; private set; }
    public RemoteStatus Status { get; private set; }
    public string? Mode { get; private set; }

    /// <param name="playerId">Who looks for a rival.</param>
    public static RemoteServerDragRaceProvider JoinToServerByLobby(string playerId) => new() { _playerId = playerId };

    /// <summary>In "standard" and "stakes" a bot takes the place of a rival who cannot be found.</summary>
    public async Task<PvpInitializedEvent> StartMatching(string carId, string mode, bool isBotRace = false)
    {
        (Status, Mode) = (RemoteStatus.Matching, mode);
        var result = await Services.Server.StartMatching(_playerId, carId, mode, isBotRace);
        CurrentMatchId = result.MatchId;
        if (result.Success || _playerId.Length == 0) return result;
        if (mode is "standard" or "stakes" && !isBotRace && !_isUnwanted) return await StartMatching(carId, mode, isBotRace: true);
        StopMatching(result.ErrorMessage);
        return result;
    }

    /// <returns>The empty event when nobody is looked for any more.</returns>
    public async Task<PvpServerStartedEvent> WaitForServerToStart()
    {
        if (Status != RemoteStatus.Matching) return PvpServerStartedEvent.Empty;
        var started = await Services.Server.WaitForServerToStart(CurrentMatchId!);
        if (Status != RemoteStatus.Matching) return PvpServerStartedEvent.Empty; // meanwhile it was cancelled
        if (string.IsNullOrEmpty(started.Ip)) return started;
        Status = RemoteStatus.Idle;
        var port = int.Parse(started.Port!, CultureInfo.InvariantCulture);
        SetupClient(_playerId, new RemoteRaceServerProvider(started.ClientKey!, started.Ip, port), 0, 0, 0);
        return started;
    }

    public async Task<bool> TryCancelMatching()
    {
        if (Status == RemoteStatus.ConnectingToServer) return false;
        await CancelMatching();
        return Status == RemoteStatus.Idle;
    }

    public async Task CancelMatching()
    {
        var before = Status;
        (Status, _isUnwanted) = (RemoteStatus.CancelMatching, true); // also when the back end is between two searches: no other one begins
        try
        {
            var answer = await Services.Server.CancelMatching(_playerId);
            if (answer.Success) StopMatching(answer.ErrorMessage);
        }
        finally
        {
            if (Status == RemoteStatus.CancelMatching) Status = before;
        }
    }

    public void StopMatching(string? reason)
    {
        Log.Debug($"Stop matching success, error:\n{reason}");
        (_playerId, Status) = ("", RemoteStatus.Idle);
        Stop();
    }
}
