using Balance;
using Balance.Assets;
using QVX.Customizer;
using QVX.Presentation;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>A card for every car, in the two sizes of lists.</summary>
internal static class CarCardsPage
{
    [Address("Gallery/CarCards")] private static SceneObject[] Small() => Build(5, new(312, 276));
    [Address("Gallery/CarCards/Wide")] private static SceneObject[] Wide() => Build(4, new(436, 280));

    private static SceneObject[] Build(int columns, System.Numerics.Vector2 card)
    {
        var package = Assets.Load<byte[]>("Balance/Generated/BalancePackageData")!;
        var cars = BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(package))).Get<GameBalance>().Cars
            .OrderBy(car => car.CarClass.Order).ThenBy(car => car.Rarity.Order);
        var content = Place.Across(0, 0);
        var cards = new SceneObject("cards") { content, new Grid { Columns = columns, CellSize = card, Spacing = 16 }, new FitContent() };
        foreach (var car in cars) cards.Add(Card(car, card.X));
        return Page("car cards", new SceneObject("list")
        {
            Place.At(64, 24, 1792, 1032), new Mask(), new ScrollView { Content = content }, cards,
        });
    }

    private static SceneObject Card(CarBalance car, float width)
    {
        var picture = new RawImage();
        var height = width * CarPortrait.Height / CarPortrait.Width;
        var rating = CarCalculator.CalculateUpgradeRating(null, CarBuilder.LoadPhysics(car.AssetName).GetCarDesc());
        return new(car.CarName)
        {
            new Button { Role = Style.Tile },
            new SceneObject("picture") { Place.At(0, 108 - height / 2, width, height), picture, new ShowsPicture { Image = picture, Car = car } },
            new SceneObject("class")
            {
                Place.At(16, 16, 44, 44),
                new Badge { Text = car.CarClass.TitleId, Color = Ladders.CarClass(car.CarClass.Order - 1), TextRole = Style.ClassFor(44) },
            },
            new SceneObject("name") { Place.At(20, 196, 190, 44), new Label { Text = car.CarName, Role = Style.CardName } },
            new SceneObject("rarity") { Place.At(20, 254, 120, 8), new Marks { Lit = car.Rarity.Order, Color = Ladders.Rarity(car.Rarity.Order) } },
            new SceneObject("rating")
            {
                Place.At(20, 204, 120, 52, Align.TopRight),
                new Label { Text = rating.ToString(), Role = Style.Figure, Align = Align.MiddleRight },
            },
        };
    }

    private sealed class ShowsPicture : Component
    {
        [Authored] public required RawImage Image { get; init; }
        [Authored] public required CarBalance Car { get; init; }

        protected override void OnStart() => _ = Image.LoadFromAssetRef(Car.CarIcon);
    }
}
