using QVX.UI;
using System.Numerics;
using Balance;
using QVX.Customizer;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>All cars that can be bought or won, in the two sizes of cards.</summary>
internal static class CarCardsPage
{
    [Address("Gallery/CarCards")] private static SceneObject[] Small() => Build(columns: 5, new(312, 276));
    [Address("Gallery/CarCards/Wide")] private static SceneObject[] Wide() => Build(columns: 4, new(436, 280));

    private static SceneObject[] Build(int columns, Vector2 size)
    {
        var package = Assets.Load<byte[]>("Balance/Generated/BalancePackageData")!;
        var cars = BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(package))).GetAll<CarBalance>();
        var cards = cars.OrderBy(car => car.CarClass.Order).ThenBy(car => car.Rarity.Order).Select(car => Card(car, size));
        return Page("car cards", ScrollList.Build("list", Place.At(64, 24, 1792, 1032), new Mask(), new Grid { Columns = columns, CellSize = size, Spacing = 16 }, [.. cards]));
    }

    private static SceneObject Card(CarBalance car, Vector2 size)
    {
        var rating = CarCalculator.CalculateUpgradeRating(null, CarBuilder.LoadPhysics(car.AssetName).GetCarDesc());
        return CarCard.Build(Place.Size(size.X, size.Y), car.AssetName, car.CarName, car.CarClass.Order - 1, car.Rarity.Order, rating);
    }
}
