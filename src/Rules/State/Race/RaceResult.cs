using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>The result of a race.</summary>
/// <param name="Winner">The winner's player id.</param>
[Record]
public sealed record RaceResult(string? RaceId, string? Winner, List<PlayerRaceResultDetails>? PlayerDetails);

/// <summary>One player's part in the result of a race.</summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed class PlayerRaceResultDetails
{
    private const string PerfectGrade = "PERFECT";

    [JsonProperty(Order = 1)] private List<string> _shifts = [];

    [JsonConstructor]
    private PlayerRaceResultDetails() { }

    public PlayerRaceResultDetails(
        string? playerId, float raceTime, long burnout, string? startZone, float overrevTime, List<string> shifts, string? carId)
    {
        PlayerId = playerId;
        RaceTime = raceTime;
        Burnout = burnout;
        StartZone = startZone;
        OverrevTime = overrevTime;
        _shifts = shifts;
        CarId = carId;
    }

    /// <summary>A bot's id is not a GUID.</summary>
    [JsonProperty] public string? PlayerId { get; set; }

    /// <summary>Seconds.</summary>
    [JsonProperty] public float RaceTime { get; set; }

    /// <summary>A raw fixed-point number.</summary>
    [JsonProperty] public long Burnout { get; set; }

    /// <summary>The name of the grade that the launch revs earned.</summary>
    [JsonProperty] public string? StartZone { get; set; }

    [JsonProperty] public string? CarId { get; set; }

    /// <summary>Seconds spent above the optimal revs.</summary>
    [JsonProperty] public float OverrevTime { get; set; }

    /// <summary>The names of the grades of every gear-up, in order.</summary>
    public List<string> Shifts { get => _shifts; set => _shifts = value; }

    public int ShiftsCount => _shifts.Count;

    public int PerfectShifts => _shifts.Count(grade => grade == PerfectGrade);

    public bool GreenStart => StartZone == PerfectGrade;

    public bool IsBot => !Guid.TryParse(PlayerId, out _);
}
