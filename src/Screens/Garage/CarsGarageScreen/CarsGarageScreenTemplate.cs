using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class CarsGarageScreenTemplate
{
    [Address("Screens/CarsGarageScreen")]
    private static SceneObject Build()
    {
        CarDescriptionView description = new();
        DurabilityWidget durability = new();
        CarStrip strip = new();
        Button select = new() { Role = Style.Primary }, more = new(), first = new() { Role = Style.Primary };
        UINftNumber number = new();
        Label edition = new() { Role = Style.TinyAmount, Color = Style.SecondText };
        return Motion.Screen(new("MyCars")
        {
            new CarsGarageScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } },
            new GarageFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName },
            new CarsGarageScreenView
            {
                Description = description, Durability = durability, Strip = strip, Select = select, BuyMoreItem = more, BuyFirst = first,
                NftNumber = number, NftEdition = edition,
            },
            NightVeils.Build(),
            description.Build(Place.OnScreen(64, 144, 436, 416), CarCardSize.Figures),
            durability.Build(Place.OnScreen(64, 576, 436, 88)),
            new SceneObject("series")
            {
                Place.OnScreen(64, 680, 436, 40), new Row { Spacing = 16 },
                number.Build(Place.Size()), new SceneObject("edition") { edition },
            },
            strip.Build(Place.OnScreen(64, 848, 1340, 168), CarTile.BuildMore(Place.Size(210, 168), more, "lbl_mycars_buy")),
            new SceneObject("select") { Place.OnScreen(1433, 888, 410, 128), select, new Localized("lbl_mycars_select_btn") },
            new SceneObject("first car") { Place.OnScreen(1433, 888, 410, 128), first, new Localized("lbl_mycars_buy") },
            new TopWidget().Build("lbl_mycars_title"),
        });
    }
}
