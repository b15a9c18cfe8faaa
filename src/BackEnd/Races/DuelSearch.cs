using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>A player's search for an opponent.</summary>
/// <param name="ForDriver">Whether the player accepts an AI driver.</param>
/// <param name="StartedAt">The search itself shows that the client is online, even if it has not polled for events before.</param>
/// <param name="Until">When an AI driver joins, or the search for a player times out.</param>
internal sealed record DuelSearch(string PlayerId, string CarId, CarClassBalance CarClass, RaceModeBalance Mode, bool ForDriver, DateTime StartedAt, DateTime Until);
