using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

/// <summary>Who waits in the other lane.</summary>
/// <param name="Car">Null when the back end does not say which.</param>
public sealed record DuelRival(string Id, string Name, CarBalance? Car, int Rating)
{
    public static async Task<DuelRival> Load(OpponentMatchingDetails details)
    {
        var (id, name, player) = (details.PlayerId ?? "", details.PlayerName ?? "", Services.User.Game);
        var car = player.GameBalance.Cars.FirstOrDefault(car => car.Id == details.ExternalCarId);
        var answer = await Services.Server.GetCarState(id, details.CarId ?? "").TryExecute();
        if (answer.Result?.CarStateObject is not { } tuned) return new(id, name, car, car is null ? 0 : CarCalculation.CalculateDefaultUpgradeRating(car));
        tuned.State.Initialize(tuned.Id, player.ContextInitializer);
        return new(id, name, tuned.State.Balance, CarCalculation.CalculateUpgradeRating(tuned.State));
    }
}
