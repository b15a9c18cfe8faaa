using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The player's current car on the main screen, 436×168. Updates itself, and is hidden without
/// a car:
/// <code>new CurrentCarInfoWidget().Build(Place.Right(848, 168))</code>
/// </summary>
public sealed class CurrentCarInfoWidget : CurrentCarPanel
{
    private readonly QuarterMileLabel _quarterMile = new();

    public SceneObject Build(RectTransform place)
    {
        UIBrand brand = new();
        UIClass carClass = new();
        UIRarity rarity = new();
        UIUpgradeRank rank = new();
        Label name = new() { Role = Style.CardHeadline, Fit = TextFit.Shrink };
        Car = new() { CarBrand = brand, CarClass = carClass, CarRarity = rarity, CarUpgradeRank = rank, CarNameTitle = name };
        Content = new("panel")
        {
            new Panel(), Car,
            brand.Build(Place.At(28, 22, 200, 28), Style.PanelCaption), new SceneObject("name") { Place.At(28, 50, 210, 56), name },
            rank.Build(Place.At(230, 36, 110, 52)), carClass.Build(356, 34, 52), rarity.Build(28, 132),
            Condition.BuildMark(Place.At(170, 117, 120, 32), Align.MiddleRight, Style.SmallAmount), _quarterMile.Build(Place.At(300, 113, 108, 40)),
        };
        return new("current car") { place, this, Content };
    }

    protected override void Show(CarStateObject car)
    {
        base.Show(car);
        _quarterMile.Set(car.State);
    }
}
