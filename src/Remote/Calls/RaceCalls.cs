using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using Server.Remote.Calls;

namespace QVX.Cloud.Shared.Remote.Calls
{
    /// <summary>Starts a search for an opponent. Its result is sent as an event.</summary>
    /// <param name="SearchNumber">Higher than that of the client's previous search; 0 from an older client. The event repeats it.</param>
    public sealed record StartMatchMakingCall(PlayerRaceDetails? PlayerDetails, string? MatchMakingMode, bool IsBotRace, long SearchNumber = 0)
        : BaseCallData, ICall<StartMatchMakingCallResult>
    {
        public StartMatchMakingCall() : this(null, null, false) { }
    }

    public sealed record StartMatchMakingCallResult : BaseCallData;

    /// <param name="IsSearching">Whether the client is still searching. It knows of no opponent then, so the player does not forfeit a duel.</param>
    /// <param name="SearchNumber">The search to end, or the one that has found the duel. A call without it, from an older client, ends any.</param>
    public sealed record StopMatchMakingCall(bool IsSearching, long SearchNumber = 0) : BaseCallData, ICall<StopMatchMakingCallResult>
    {
        public StopMatchMakingCall() : this(false) { }
    }

    public sealed record StopMatchMakingCallResult(bool Success, string? ErrorMessage) : BaseCallData
    {
        public StopMatchMakingCallResult() : this(false, null) { }
    }

    /// <summary>Pays for a race on this device and opens it.</summary>
    [Record]
    public sealed record StartLocalRaceCall(RaceDetails? RaceDetails) : ICall<StartLocalRaceCallResult>, INonIdempotentCall;

    [Record]
    public sealed record StartLocalRaceCallResult(bool Success, string? RaceId, DateTime StartTime);

    /// <summary>Reports that the player has touched the throttle: from now on, the price of the open race is not refunded.</summary>
    [Record]
    public sealed record BeginLocalRaceCall(string? RaceId) : ICall<EmptyCallResult>;

    /// <summary>Cancels an open race that has not begun, because the player has left or it could not be shown. Its price is refunded.</summary>
    [Record]
    public sealed record CallOffLocalRaceCall(string? RaceId) : ICall<EmptyCallResult>;

    /// <summary>Ends the open race. Its rewards are sent as an event.</summary>
    [Record]
    public sealed record ApplyLocalRaceResultCall(RaceResult? RaceResult) : ICall<ApplyLocalRaceResultCallResult>;

    [Record]
    public sealed record ApplyLocalRaceResultCallResult;

    /// <summary>Not a C# record: its text form must not reveal the token, which gives access to a race.</summary>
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
    /// <summary>Asks who drives in a race. Not a C# record: its text form must not reveal the token, which is the race server's key.</summary>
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
    /// <summary>Asks the back end to validate a race by a replay.</summary>
    [Record]
    public sealed record ValidateRaceCall : ICall<ValidateRaceCallResult>
    {
        public RaceMode RaceMode { get; set; }
        public RaceValidationDetails? Details { get; set; }

        /// <summary>Null from older clients. Otherwise, a call that arrives late cannot decide the player's next race.</summary>
        public string? RaceId { get; set; }
    }

    /// <param name="Success">Whether the player has won.</param>
    /// <param name="PlayerTime">In seconds, like the opponent's.</param>
    [Record]
    public sealed record ValidateRaceCallResult(bool Success, float PlayerTime, float OpponentTime);
}
