using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>A player's search for an opponent.</summary>
/// <param name="ForDriver">Whether the player accepts an AI driver.</param>
/// <param name="Until">When an AI driver joins, or the search for a player times out.</param>
internal sealed record DuelSearch(string PlayerId, string CarId, CarClassBalance CarClass, RaceModeBalance Mode, bool ForDriver, DateTime Until);
