using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using Server.Remote.Calls;

namespace QVX.Cloud.Shared.Remote.Calls
{
    /// <summary>Looks for an opponent. Whom it finds comes as an event.</summary>
    public sealed record StartMatchMakingCall(PlayerRaceDetails? PlayerDetails, string? MatchMakingMode, bool IsBotRace)
        : BaseCallData, ICall<StartMatchMakingCallResult>
    {
        public StartMatchMakingCall() : this(null, null, false) { }
    }

    public sealed record StartMatchMakingCallResult : BaseCallData;

    /// <param name="IsSearching">He has heard of no rival, and leaves no duel that he knows of.</param>
    public sealed record StopMatchMakingCall(bool IsSearching) : BaseCallData, ICall<StopMatchMakingCallResult>
    {
        public StopMatchMakingCall() : this(false) { }
    }

    public sealed record StopMatchMakingCallResult(bool Success, string? ErrorMessage) : BaseCallData
    {
        public StopMatchMakingCallResult() : this(false, null) { }
    }

    /// <summary>Pays for a race on this device and opens it.</summary>
    [Record]
    public sealed record StartLocalRaceCall(RaceDetails? RaceDetails) : ICall<StartLocalRaceCallResult>, IChangingCall;

    [Record]
    public sealed record StartLocalRaceCallResult(bool Success, string? RaceId, DateTime StartTime);

    /// <summary>The player has touched the throttle: from now on the race that was opened costs what he has paid.</summary>
    [Record]
    public sealed record BeginLocalRaceCall(string? RaceId) : ICall<EmptyCallResult>;

    /// <summary>The player has left before that, or the race could not be shown to him: he gets back what he has paid.</summary>
    [Record]
    public sealed record CallOffLocalRaceCall(string? RaceId) : ICall<EmptyCallResult>;

    /// <summary>Ends the race that was opened. What it earned comes as an event.</summary>
    [Record]
    public sealed record ApplyLocalRaceResultCall(RaceResult? RaceResult) : ICall<ApplyLocalRaceResultCallResult>;

    [Record]
    public sealed record ApplyLocalRaceResultCallResult;

    /// <summary>No record: the token opens a race.</summary>
    [Record]
    public sealed class GetConnectionDetailsCall : ICall<GetConnectionDetailsCallResult>
    {
        public string? PlayerId { get; set; }
        public string? ConnectionToken { get; set; }
    }

    [Record]
    public sealed record GetConnectionDetailsCallResult(string? ServerIp, TrackRotationBalance? TrackRotation);
}

namespace QVX.Cloud.Shared.Calls.Race
{
    /// <summary>Asks who drives in a race. No record: the token is the race server's key.</summary>
    [Record]
    public sealed class GetRacePlayerDetailsCall(string? raceServerToken) : ICall<GetRacePlayersDetailsCallResult>
    {
        public string? RaceServerToken { get; set; } = raceServerToken;
    }

    [Record]
    public sealed record GetRacePlayersDetailsCallResult(string? RaceId, RaceMode Mode, List<PlayerRaceDetails>? PlayersDetails);
}

namespace Server.Remote.Calls.RaceValidation
{
    /// <summary>Lets the back end run a race again.</summary>
    [Record]
    public sealed record ValidateRaceCall : ICall<ValidateRaceCallResult>
    {
        public RaceMode RaceMode { get; set; }
        public RaceValidationDetails? Details { get; set; }
    }

    /// <param name="Success">The player has won.</param>
    /// <param name="PlayerTime">Seconds, as the other.</param>
    [Record]
    public sealed record ValidateRaceCallResult(bool Success, float PlayerTime, float OpponentTime);
}
