using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.BackEnd;

/// <summary>A player's standing in the divisions of a car class.</summary>
internal sealed record DivisionStanding(CarClassBalance CarClass, SubdivisionBalance Band)
{
    /// <summary>Returns the standing in the class of a car; null outside a season.</summary>
    public static DivisionStanding? Find(GameContext game, string? carId)
    {
        var carClass = game.PlayerContext.FindCarObjectById(carId)!.State.Balance.CarClass;
        return game.GameBalance.DivisionSeasonBalance is { } season && game.GameBalance.GetActiveSubdivision(GetPoints(game, carClass), season.Name) is { } band
            ? new DivisionStanding(carClass, band)
            : null;
    }

    public static int GetPoints(GameContext game, CarClassBalance carClass) => (int)game.Inventory.GetAmount(carClass.DivisionCurrency);

    /// <summary>Raises an event when the subdivision is finished for the first time in this car class. The stored name contains both.</summary>
    public void RaiseIfFinished(PlayerRequest request)
    {
        var name = DivisionsHelper.BuildDivisionLeaderboardName(Band.Name, CarClass);
        if (GetPoints(request.Game, CarClass) > Band.MaxPoints && !request.Game.PlayerState.FinishedSubdivisions.Contains(name))
            request.Raise(new DivisionRaceFinished([name]));
    }
}
