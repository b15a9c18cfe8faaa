using System.Globalization;
using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>How much a <see cref="CarDescriptionView"/> tells.</summary>
public enum CarCardSize
{
    /// <summary>436×412: quarter mile and power.</summary>
    Short,

    /// <summary>436×416: all four figures.</summary>
    Figures,

    /// <summary>436×488: the figures and the condition.</summary>
    Full,
}

/// <summary>
/// A large card with a car's name and current figures:
/// <code>CarDescriptionView card = new(); … card.Build(Place.Left(144, 488)) … card.Repaint(car);</code>
/// </summary>
public sealed class CarDescriptionView : UiComponent
{
    private UIBasicDurability? _carDurability;
    private int _repaints;

    public UICar Car { get; private set; } = null!;

    public List<UICarStat> Stats { get; } = [];

    public SceneObject Build(RectTransform place, CarCardSize size = CarCardSize.Full)
    {
        UIBrand brand = new();
        UIClass carClass = new();
        UIRarity rarity = new();
        UIUpgradeRank rank = new();
        Label name = new() { Role = Style.Headline, Fit = TextFit.Shrink };
        Car = new() { CarBrand = brand, CarClass = carClass, CarRarity = rarity, CarUpgradeRank = rank, CarNameTitle = name };
        var card = new SceneObject("car")
        {
            place, this, Car, new Panel(),
            brand.Build(Place.At(28, 26, 276, 28), Style.PanelCaption), Car.BuildNftLabel(Place.At(312, 24, 32, 32)),
            new SceneObject("name") { Place.At(28, 54, 316, 80), name },
            carClass.Build(352, 28, 56), rarity.Build(28, 156, isNamed: true), rank.Build(Place.At(258, 134, 150, 52)),
            new SceneObject("line") { Place.At(28, 202, 380, 1.5f), new Image { Color = Style.Track } },
        };
        for (var i = 0; i < (size == CarCardSize.Short ? 2 : 4); i++)
        {
            Stats.Add(new());
            card.Add(Stats[i].Build(28 + i % 2 * 198, 218 + i / 2 * 96));
        }
        if (size == CarCardSize.Full) card.Add((_carDurability = new()).BuildRow(28, 416, 380));
        return card;
    }

    /// <summary>Shows one of the player's cars.</summary>
    public void Repaint(CarStateObject car)
    {
        Car.Set(car);
        _carDurability?.Set(car.Id);
        var figures = CarFigures.Of(car.State);
        Show(figures);
        if (figures.QuarterMile is null) MeasureQuarterMile(car.State, figures).Forget();
    }

    /// <summary>Shows a car model in its factory state.</summary>
    public void Repaint(CarBalance car)
    {
        Car.Set(car.Id, car, isNft: false, CarCalculation.CalculateDefaultUpgradeRating(car));
        Show(CarFigures.Of(car));
    }

    private async Task MeasureQuarterMile(CarState car, CarFigures figures)
    {
        var repaint = _repaints;
        var time = await CarFigures.SimulateQuarterMile(car);
        if (this.Exists() && repaint == _repaints) Show(figures with { QuarterMile = time });
    }

    private void Show(CarFigures figures)
    {
        _repaints++;
        var isMetric = Services.Settings.IsMetric;
        Set(0, "lbl_quarter_mile", figures.QuarterMile?.ToString("0.00", CultureInfo.CurrentCulture) ?? "–", "s");
        Set(1, "lbl_power", FormatWhole(isMetric ? ImperialConverter.FromHp(figures.Power) : figures.Power), (isMetric ? LocalizationKey.PowerKw : LocalizationKey.PowerHp).Localize());
        Set(2, LocalizationKey.ShopScreenWeight, FormatWhole(isMetric ? figures.Mass : ImperialConverter.ToLbs(figures.Mass)), (isMetric ? LocalizationKey.WeightKg : LocalizationKey.WeightLb).Localize());
        Set(3, LocalizationKey.ShopScreenGrip, FormatWhole(figures.Grip));
    }

    private void Set(int stat, string titleId, string text, string unit = "")
    {
        if (stat < Stats.Count) Stats[stat].Set(titleId, text, unit);
    }

    private static string FormatWhole(float value) => Amounts.Format((int)value);
}
