using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

internal enum DuelPhase
{
    Betting,
    Starting,
    Racing,
    Over,
}

/// <summary>A duel, from the moment that its two participants are matched.</summary>
internal sealed class Duel(string id, RaceModeBalance mode, TrackRotationBalance strip, DuelPlayer first, DuelPlayer second)
{
    public string Id => id;
    public RaceModeBalance Mode => mode;
    public TrackRotationBalance Strip => strip;
    public IReadOnlyList<DuelPlayer> Players { get; } = [first, second];
    public IEnumerable<DuelPlayer> HumanPlayers => Players.Where(player => player.Driver is null);
    public DuelPhase Phase { get; set; }

    public required DateTime CreatedAt { get; init; }

    /// <summary>Null in duels without stakes.</summary>
    public Betting? Betting { get; init; }

    /// <summary>When the AI driver bets next.</summary>
    public DateTime? DriverActsAt { get; set; }

    public RaceAddress? Address { get; set; }

    /// <summary>When the players are sent the race server's address next.</summary>
    public DateTime SendAddressAt { get; set; }

    /// <summary>When the race server was started, as a stopwatch timestamp.</summary>
    public long ServerStartTimestamp { get; set; }

    public DuelPlayer? Find(string? playerId) => Players.FirstOrDefault(player => player.Id == playerId);

    public RaceDetails Describe(RaceResult? result) => new(
        id, mode.Name, RaceType.Remote, mode.Mode, [.. Players.Select(player => new PlayerRaceDetails(player.Id, player.Seat.CarObjectId))], result);
}
