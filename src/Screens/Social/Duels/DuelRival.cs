using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Util;

namespace QVX.UI;

/// <summary>The rival in a duel.</summary>
/// <param name="Car">Null if the back end does not name the car.</param>
public sealed record DuelRival(string Id, string Name, CarBalance? Car, int Rating)
{
    /// <summary>The look of their car, and the name of its picture; null for a car with its original look.</summary>
    public (string Picture, Func<Customize> Dress)? Look { get; init; }

    public static async Task<DuelRival> Load(OpponentMatchingDetails details)
    {
        var (id, name, player) = (details.PlayerId ?? "", details.PlayerName ?? "", Services.User.Game);
        var car = player.GameBalance.Cars.FirstOrDefault(car => car.Id == details.ExternalCarId);
        var answer = await Services.Server.GetCarState(id, details.CarId ?? "").TryExecute();
        if (answer.Result?.CarStateObject is not { } tuned) return new(id, name, car, car is null ? 0 : CarCalculation.CalculateDefaultUpgradeRating(car));
        tuned.State.Initialize(tuned.Id, player.ContextInitializer);
        return new(id, name, tuned.State.Balance, CarCalculation.CalculateUpgradeRating(tuned.State)) { Look = FindLook(id, tuned) };
    }

    /// <summary>Returns the look of the rival's car. For the computer-driven drivers of the city it comes from <see cref="CampaignRival"/>.</summary>
    private static (string, Func<Customize>)? FindLook(string id, CarStateObject car)
    {
        var model = car.State.Balance.AssetName;
        if (GameContent.City.FindDriver(id) is { } driver) return ($"{id}-{model}", () => CampaignRival.GetCarLook(driver.FullName, model));
        return CarIconMaker.GetPictureName(car) is { } picture ? (picture, () => car.State.Customization) : null;
    }
}
