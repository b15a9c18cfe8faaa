using System.Globalization;
using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The car that the player drives, on a small card of 436×168; nothing is seen of it without one. It follows him by itself:
/// <code>new CurrentCarInfoWidget().Build(Place.OnScreen(1420, 848, 436, 168))</code>
/// </summary>
public sealed class CurrentCarInfoWidget : UiComponent
{
    private int _repaints;

    [Authored] public SceneObject Content { get; private set; } = null!;
    [Authored] public UICar Car { get; private set; } = null!;
    [Authored] public UIBasicDurability Condition { get; private set; } = null!;
    [Authored] public Figure QuarterMile { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        UIBrand brand = new();
        UIClass carClass = new();
        UIRarity rarity = new();
        UIUpgradeRank rank = new();
        Label name = new() { Role = Style.CardHeadline, Fit = TextFit.Shrink };
        (Car, Condition) = (new() { CarBrand = brand, CarClass = carClass, CarRarity = rarity, CarUpgradeRank = rank, CarNameTitle = name }, new());
        QuarterMile = new() { Role = Style.SmallAmount, Unit = "s", Align = Align.MiddleRight };
        Content = new("panel")
        {
            new Panel(), Car,
            brand.Build(Place.At(28, 20, 220, 28), Style.PanelCaption), new SceneObject("name") { Place.At(28, 48, 208, 56), name },
            rank.Build(Place.At(216, 34, 122, 52)), carClass.Build(354, 34, 52),
            rarity.Build(28, 131), Condition.BuildMark(Place.At(180, 117, 120, 36), Align.MiddleRight), new SceneObject("time") { Place.At(308, 115, 100, 40), QuarterMile },
        };
        return new("current car") { place, this, Content };
    }

    public void Repaint()
    {
        var car = Services.Player.CurrentCar;
        Content.SetActive(car is not null);
        if (car is null) return;
        Car.Set(car);
        Condition.Set(car.Id);
        ShowTime(car.State).Forget();
    }

    protected override void OnEnable()
    {
        Screens.DataChanged += Repaint;
        Repaint();
    }

    protected override void OnDisable() => Screens.DataChanged -= Repaint;

    private async Task ShowTime(CarState car)
    {
        var repaint = ++_repaints;
        var time = CarFigures.Of(car).QuarterMile ?? await CarFigures.DriveQuarterMile(car);
        if (this.Exists() && repaint == _repaints) QuarterMile.Number = time.ToString("0.00", CultureInfo.InvariantCulture);
    }
}
