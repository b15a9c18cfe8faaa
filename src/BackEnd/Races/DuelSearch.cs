using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Somebody who looks for an opponent.</summary>
/// <param name="ForDriver">He takes somebody of the city.</param>
/// <param name="Until">When a driver comes, or the patience for a player ends.</param>
internal sealed record DuelSearch(string PlayerId, string CarId, CarClassBalance CarClass, RaceModeBalance Mode, bool ForDriver, DateTime Until);
