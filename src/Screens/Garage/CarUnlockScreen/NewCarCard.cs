using System.Globalization;
using QVX.Cloud.Shared.Data;
using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The name and figures of a new car, in large type.</summary>
public sealed class NewCarCard : UiComponent
{
    public UICar Car { get; private set; } = null!;

    public List<UICarStat> Stats { get; } = [];

    public SceneObject Build()
    {
        UIBrand brand = new();
        UIClass carClass = new();
        UIRarity rarity = new();
        UIUpgradeRank rank = new();
        Label name = new() { Role = Style.Outcome, Fit = TextFit.Shrink };
        Car = new() { CarBrand = brand, CarClass = carClass, CarRarity = rarity, CarUpgradeRank = rank, CarNameTitle = name };
        var figures = new SceneObject("figures") { Place.At(64, 456, 760, 136), new Panel() };
        for (var i = 0; i < 4; i++)
        {
            Stats.Add(new());
            figures.Add(Stats[i].Build(28 + i * 190, 26));
        }
        SceneObject maker = brand.Build(Place.At(64, 60, 900, 48), Style.Title), rating = rank.Build(Place.At(164, 350, 150, 52));
        (brand.BrandTitle!.Color, rank.Text.Align) = (Style.Text, Align.MiddleLeft);
        return new("new car")
        {
            Place.OnScreen(0, 184, 1060, 600, Align.MiddleLeft), this, Car,
            new SceneObject("caption") { Place.At(64, 0, 700, 36), new Label { Role = Style.PanelCaption, Color = Style.SecondText }, new Localized("lbl_newcar") },
            maker, new SceneObject("name") { Place.At(58, 100, 980, 212), name },
            carClass.Build(72, 344, 64), rating, rarity.Build(336, 372, isNamed: true), figures,
        };
    }

    public void Show(CarStateObject car)
    {
        Car.Set(car);
        var figures = CarFigures.Of(car.State.Balance);
        var isMetric = Services.Settings.IsMetric;
        Stats[0].Set("lbl_quarter_mile", figures.QuarterMile?.ToString("0.00", CultureInfo.CurrentCulture) ?? "–", "s");
        Stats[1].Set("lbl_power", Amounts.Format((int)(isMetric ? ImperialConverter.FromHp(figures.Power) : figures.Power)), (isMetric ? LocalizationKey.PowerKw : LocalizationKey.PowerHp).Localize());
        Stats[2].Set(LocalizationKey.ShopScreenWeight, Amounts.Format((int)(isMetric ? figures.Mass : ImperialConverter.ToLbs(figures.Mass))),
            (isMetric ? LocalizationKey.WeightKg : LocalizationKey.WeightLb).Localize());
        Stats[3].Set(LocalizationKey.ShopScreenGrip, Amounts.Format(figures.Grip));
    }
}
