using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>The pieces that garage and menus are put together from, in all their states.</summary>
internal static partial class WidgetPages
{
    private const string Aurel = "selvane_aurel", Vixa = "ostrel_vixa", Kado = "mizara_kado", Boxen = "kettra_boxen", Skarn = "ravnik_skarn", Nimbo = "tessik_nimbo";

    [Address("Gallery/Widgets/Garage/de")] private static SceneObject[] GarageInGerman() => In("de", Garage);
    [Address("Gallery/Widgets/Garage/ja")] private static SceneObject[] GarageInJapanese() => In("ja", Garage);
    [Address("Gallery/Widgets/Cars/de")] private static SceneObject[] CarsInGerman() => In("de", Cars);
    [Address("Gallery/Widgets/Cars/ja")] private static SceneObject[] CarsInJapanese() => In("ja", Cars);
    [Address("Gallery/Widgets/Holdings/de")] private static SceneObject[] HoldingsInGerman() => In("de", Holdings);
    [Address("Gallery/Widgets/Holdings/ja")] private static SceneObject[] HoldingsInJapanese() => In("ja", Holdings);
    [Address("Gallery/Widgets/Players/de")] private static SceneObject[] PlayersInGerman() => In("de", Players);
    [Address("Gallery/Widgets/Players/ja")] private static SceneObject[] PlayersInJapanese() => In("ja", Players);

    [Address("Gallery/Widgets/Garage")]
    private static SceneObject[] Garage()
    {
        CarInServiceSkipWidget[] works = [new(), new(), new()];
        OtherCarInServiceSkipWidget[] others = [new(), new()];
        DurabilityWidget[] conditions = [new(), new(), new(), new(), new(), new()];
        GarageTile[] tiles = [new(), new(), new()];
        MissionsWidget[] missions = [new(), new()];
        CarTile[] cars = [new(), new(), new(), new(), new(), new(), new()];
        string[] worn = [Aurel, Vixa, Skarn, Nimbo, Boxen, Kado];

        return FilledPage.Build("garage", worn, Fill,
        [
            Heading(64, 40, "This car in the workshop"), .. Row(works, (work, x) => work.Build(Place.At(x, 80, 436, 152))),
            Heading(64, 272, "Other cars in the workshop"), .. Row(others, (other, x) => other.Build(Place.At(x, 312, 436, 88))),
            Heading(64, 440, "Condition"),
            .. Row(conditions[..3], (condition, x) => condition.Build(Place.At(x, 480, 436, 88))),
            .. Row(conditions[3..], (condition, x) => condition.Build(Place.At(x, 620, 436, 88))),
            Heading(64, 780, "Tiles of the garage"), .. tiles.Select((tile, i) => tile.Build(64 + 226 * i, 820, Icon.Upgrade, LocalizationKey.Upgrade)),
            Heading(788, 780, "Missions"), missions[0].Build(Place.At(788, 820, 436, 104)), missions[1].Build(Place.At(788, 940, 436, 104)),
            Heading(1420, 40, "Tiles of cars"), .. cars.Select((car, i) => car.Build(Place.At(1420 + 226 * (i % 2), 80 + 226 * (i / 2), 210, 168))),
            CarTile.BuildMore(Place.At(1646, 758, 210, 168), new()),
        ]);

        async Task Fill(DemoPlayer player)
        {
            player.Wear(Aurel, 100).Wear(Vixa, 64).Wear(Skarn, 34).Wear(Nimbo, 12).Wear(Boxen, 0).Wear(Kado, 45);
            await player.Service(Kado, TimeSpan.FromSeconds(34));
            player.SetAmount("soft", 9000);
            var now = Services.GetTime();

            works[0].Show((new(WorkshopSlotType.Upgrade, now.AddSeconds(42), TimeSpan.FromSeconds(60)), "Selvane Aurel"));
            works[1].Show((new(WorkshopSlotType.Customization, now.AddSeconds(8), TimeSpan.FromSeconds(10)), "Selvane Aurel"));
            works[2].Show((new(WorkshopSlotType.Maintenance, now.AddSeconds(3870), TimeSpan.FromSeconds(19_350)), "Selvane Aurel"));
            others[0].Show([now.AddSeconds(48)]);
            others[1].Show([now.AddSeconds(760), now.AddSeconds(900), now.AddSeconds(5000)]);
            foreach (var widget in works.Concat<UiComponent>(others)) widget.Enabled = false; // or they would show this player's cars
            foreach (var (condition, car) in conditions.Zip(worn)) condition.SetupCar(player.Car(car).Id);
            tiles[0].ShowBays(2, 2);
            tiles[0].SetNews(true);
            tiles[1].ShowBays(0, 2, now.AddSeconds(760));
            tiles[2].ShowBays(1, 2);
            tiles[2].SetUnavailable(true);
            missions[0].Show(4, 10, hasNews: true);
            missions[1].Show(10, 10, hasNews: false);

            player.Car(Nimbo).State.Lock(true);
            string[] shown = [Aurel, Vixa, Kado, Boxen, Nimbo];
            foreach (var (tile, car) in cars.Zip(shown)) tile.Show(player.Car(car));
            cars[1].SetChosen(true);
            var balance = player.Game.GameBalance;
            cars[5].ShowOffer(balance.GetCar("lorvane_estrin")!, new ItemAmount(player.Items!.SoftCurrencyItem, 9000));
            cars[6].ShowOffer(balance.GetCar("obrecht_kelvane")!, new ItemAmount(player.Items!.SoftCurrencyItem, 90_000));
        }
    }

    internal static SceneObject[] In(string language, Func<SceneObject[]> page)
    {
        Locales.Selected = Locales.All.First(locale => locale.Code == language);
        return page();
    }

    private static IEnumerable<SceneObject> Row<T>(T[] widgets, Func<T, float, SceneObject> build) => widgets.Select((widget, i) => build(widget, 64 + 452 * i));
}
