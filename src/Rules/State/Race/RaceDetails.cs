using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>Where a race runs.</summary>
[Record]
public enum RaceType
{
    Local = 0,
    Remote = 1,
}

/// <param name="CarObjectId">The car's id in the player's state.</param>
[Record]
public sealed record PlayerRaceDetails(string? PlayerId, string? CarObjectId);

/// <summary>A race that is about to start, or, with a result, one that is over.</summary>
/// <param name="RaceBalanceName">The name of the race mode's record.</param>
[Record]
public sealed record RaceDetails(
    string? RaceId, string? RaceBalanceName, RaceType RaceType, RaceMode RaceMode, List<PlayerRaceDetails>? Players, RaceResult? RaceResult);
