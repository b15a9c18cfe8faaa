using Balance.Assets;
using QVX.Cloud.Shared.Data;
using QVX.UI;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Widgets;

public sealed class CarWidgetTests : IDisposable
{
    private readonly WidgetStage _stage = new("selvane_aurel", "ostrel_vixa");

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void AReusedTileShowsTheCarRequestedLast()
    {
        CarTile tile = new();
        _stage.Add(tile, tile.Build(Place.Size(210, 168)));
        var (aurel, vixa) = (_stage.Player.Game.Cars[0], _stage.Player.Game.Cars[1]);
        aurel.State.Lock(true);

        tile.Show(aurel);
        tile.Show(vixa); // before the first picture has loaded
        WaitForPicture(tile.Car.CarIcon!);

        Assert.Equal(("Vixa", "D", false), (tile.Car.CarNameTitle!.Text, tile.Car.CarClass!.Badge.Text, tile.Car.LockStatus!.Object.ActiveSelf));
        Assert.Same(vixa.State.Balance.CarIcon.Load<Texture>(), tile.Car.CarIcon!.Texture);
    }

    [Fact]
    public void APictureOfThePlayersOwnCarReplacesThatOfItsModel()
    {
        UICar card = new() { CarIcon = new() };
        _stage.Add(card, new("car") { card, card.CarIcon! });
        var car = _stage.Player.Game.Cars[0];
        var folder = Directory.CreateDirectory(Path.Combine(AppData.Folder.Path, "CarThumbnails")).FullName;
        using var picture = SKImage.Create(new SKImageInfo(8, 4));
        File.WriteAllBytes(Path.Combine(folder, "mine.png"), picture.Encode(SKEncodedImageFormat.Png, 100).ToArray());
        File.WriteAllText(Path.Combine(folder, "broken.png"), "no picture");
        File.WriteAllBytes(Path.Combine(AppData.Folder.Path, "secret.png"), picture.Encode(SKEncodedImageFormat.Png, 100).ToArray());

        Assert.Equal(8, Show("mine").Width);
        Assert.NotEqual(8, Show("broken").Width);
        Assert.Equal(8, Show("mine").Width);
        Assert.NotEqual(8, Show("../secret").Width); // the name may come from a server

        Texture Show(string id)
        {
            card.Set(id, car.State.Balance, isNft: false, rating: 1);
            WaitForPicture(card.CarIcon!);
            return card.CarIcon!.Texture!;
        }
    }

    /// <summary>The workshops of clubs are faster.</summary>
    [Fact]
    public void AnUpgradeBeginsWithoutProgressInAnyWorkshop()
    {
        var car = _stage.Player.Game.Cars[0];
        var step = car.State.AllAvailableToInstallUpgrades.First();
        _stage.Screens.Finish(_stage.Player.Execute(new CarUpgradesState.InboxWorkshopCarUpgrade(null, "club", car.Id, step.Name, step.Order, .5f, 0)));
        Assert.InRange(WorkshopJob.Of(car.State)!.Progress, 0, .2f);
    }

    [Theory]
    [InlineData(100, "100%", DurabilityState.Full)]
    [InlineData(80, "80%", DurabilityState.Full)]
    [InlineData(79, "79%", DurabilityState.Great)]
    [InlineData(29, "29%", DurabilityState.Good)] // as a fraction, slightly below
    [InlineData(20, "20%", DurabilityState.Good)]
    [InlineData(1, "1%", DurabilityState.Bad)]
    [InlineData(0, null, DurabilityState.Broken)] // a tag shows it instead
    public void TheConditionHasTheColourOfItsState(int percent, string? text, DurabilityState state)
    {
        DurabilityWidget widget = new();
        _stage.Add(widget, widget.Build(Place.Size(436, 88)));
        var car = _stage.Player.Game.Cars[0];
        car.State.DurabilityState.SetDurabilityPercentage(percent / 100.0);
        widget.SetupCar(car.Id);
        _stage.Settle();

        Assert.Equal(state, DurabilityStatesSo.Default.GetState(percent));
        Assert.Equal(text, widget.View!.Percent.Object.ActiveSelf ? widget.View.Percent.Text : null);
        Assert.Equal(state == DurabilityState.Broken, widget.View.Broken.ActiveSelf);
    }

    /// <summary>Screens are cached when the player selects another language.</summary>
    [Fact]
    public void TheTagOfABrokenCarIsInThePlayersLanguage()
    {
        DurabilityWidget widget = new();
        _stage.Add(widget, widget.Build(Place.Size(436, 88)));
        var car = _stage.Player.Game.Cars[0];
        car.State.DurabilityState.SetDurabilityPercentage(0);
        widget.SetupCar(car.Id);
        _stage.Settle();
        Locales.Selected = Locales.All.Single(static locale => locale.Code == "de");
        widget.StartRepaintAsync();
        _stage.Settle();
        Assert.Equal("0\u00A0%", widget.View!.Broken.Get<Badge>()!.Text);
    }

    [Fact]
    public void AnUpgradedCarShowsItsOwnFigures()
    {
        var car = _stage.Player.Game.Cars[0].State;
        var stock = CarFigures.Of(car);
        Assert.Equal(CarFigures.Of(car.Balance), stock);
        Assert.Equal(car.Balance.QuarterMileTime, _stage.Screens.Finish(CarFigures.SimulateQuarterMile(car)), .001f);
    }

    [Fact]
    public void AModifiedCarNeverShowsThePreviousCarsTime()
    {
        QuarterMileLabel label = new();
        _stage.Add(label, label.Build(Place.Size(108, 40)));
        var (stock, tuned) = (_stage.Player.Game.Cars[0], _stage.Player.Game.Cars[1]);
        _stage.Screens.Finish(_stage.Player.Execute(new CarTuningState.TuningCommand(tuned.Id, typeof(CarTuningPowerTractionState), .5m)));
        label.Set(stock.State);
        var previous = label.Figure.Number;
        label.Set(tuned.State);
        Assert.NotEqual(previous, label.Figure.Number);
        TestWait.Until(() => float.TryParse(label.Figure.Number, out _), () => _stage.Screens.Step());
    }

    private void WaitForPicture(RawImage image)
    {
        var end = DateTime.UtcNow.AddSeconds(20);
        while ((!image.Texture.Exists() || !image.Enabled) && DateTime.UtcNow < end) _stage.Settle();
        _stage.Settle();
        Assert.True(image.Texture.Exists());
    }
}
