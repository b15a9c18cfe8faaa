/*
 * Checks how pictures of cars are made, named, replaced and uploaded, and what is shown until a
 * picture exists. Making a picture takes frames, so the tests start the work and step an offscreen
 * host by hand until the task or its effect is there. A car's look decides the picture name, and
 * FindFile tells whether a picture of that name is stored. The host is created before the player
 * or session is put into the shared Services.
 */
using QVX.Tests.Session;
using QVX.UI;
using Util;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>
/// Tests of one xUnit collection do not run in parallel, which matters here because they replace
/// the player in the static Services.
/// </summary>
[Collection("window")]
public sealed class CarIconTests
{
    [Fact]
    public async Task APictureOfACustomisedCarIsTakenOnceAndReplacesTheLastOne()
    {
        using var host = new GameHost("test", 64, 36, offscreen: true);
        var player = new DemoPlayer(TestContent.Balance, "kettra_boxen");
        Services.Set<UserData>(player);
        var car = player.Game.Cars[0];
        Assert.Null(CarIconMaker.GetPictureName(car));
        Assert.False(await CarIconMaker.Current.MakeCarIcon(car));

        var red = Paint("#FF0000FF");
        var blue = Paint("#0000FFFF");
        Assert.NotNull(CarIconMaker.FindFile(blue));
        Assert.Null(CarIconMaker.FindFile(red));
        // The look has not changed since blue was taken, so no second picture is made and the
        // result is false.
        Assert.False(await CarIconMaker.Current.MakeCarIcon(car));

        Assert.Equal(red, Paint("#FF0000FF")); // back to the previous colour
        Assert.NotNull(CarIconMaker.FindFile(red));

        string Paint(string color)
        {
            car.State.Customization = car.State.Customization with { PaintColor = color };
            var taking = CarIconMaker.Current.MakeCarIcon(car);
            while (!taking.IsCompleted) host.Step(1 / 60.0, draws: false);
            Assert.True(taking.Result);
            return CarIconMaker.GetPictureName(car)!;
        }
    }

    [Fact]
    public void ARivalsCarShowsNoColourBeforeItsOwn()
    {
        using var host = new GameHost("test", 64, 36, offscreen: true);
        var player = new DemoPlayer(TestContent.Balance, "kettra_boxen");
        Services.Set<UserData>(player);
        UICar card = new() { CarIcon = new() };
        SceneObject holder = new("car") { card, card.CarIcon };
        var car = player.Game.Cars[0].State;

        card.Set("rival", car.Balance, () => car.Customization with { PaintColor = "#FF0000FF" });

        // OwnColor is set while the picture is missing and has to be cleared once the file for
        // "rival" exists; the loop ends only when both hold.
        Assert.NotNull(card.CarIcon.OwnColor);
        while (CarIconMaker.FindFile("rival") is null || card.CarIcon.OwnColor is not null) host.Step(1 / 60.0, draws: false);
        holder.DestroyNow();
    }

    /// <summary>The rival's name is already shown while the picture of their car is being made.</summary>
    [Fact]
    public void NoOtherCarPassesOnceARivalIsFound()
    {
        using var host = new GameHost("test", 64, 36, offscreen: true);
        var player = new DemoPlayer(TestContent.Balance, "kettra_boxen");
        Services.Set<UserData>(player);
        PvpDuelsRandomCarRotator cars = new();
        Scenes.Active.Add(cars.Build(Place.Fill()));
        var car = player.Game.Cars[0].State;

        cars.LoadCarAndStop(new("rival", "Rival", car.Balance, 0) { Look = ("found", () => car.Customization with { PaintColor = "#FF0000FF" }) });

        // Thirty steps of 1/60 s are half a second, in which a rotator that had not stopped could
        // show another name.
        for (var frame = 0; frame < 30; frame++) host.Step(1 / 60.0, draws: false);
        Assert.Equal(car.Balance.CarName, cars.CarName.Text);
    }

    [Fact]
    public void OtherPlayersSeeTheLatestPictureOfATokenisedCar()
    {
        using var host = new GameHost("test", 64, 36, offscreen: true);
        using var session = TestSession.With(cars: ["kettra_boxen"]);
        var car = Services.User.CurrentCar!;
        car.State.IsTokenized = true;

        var asSold = Publish();
        car.State.Customization = car.State.Customization with { PaintColor = "#FF0000FF" };
        var red = Publish();
        Assert.NotEqual(asSold, red);
        while (CarIconMaker.FindFile(asSold) is not null) host.Step(1 / 60.0, draws: false);
        Assert.NotNull(CarIconMaker.FindFile(red));

        // The picture of another player on this device waits for that player, without blocking others.
        var (strange, own) = (Leave("strange.png"), Leave(red + ".png"));
        session.Run(CarImageUploader.Current.UploadWithToken("strange.png"));
        session.Run(CarImageUploader.Current.UploadWithToken(red + ".png"));
        Assert.Equal((true, false), (File.Exists(strange), File.Exists(own)));
        File.Delete(strange);

        // A picture that is still waiting would arrive after the latest one.
        Leave(red + ".png");
        car.State.Customization = car.State.Customization with { PaintColor = "#0000FFFF" };
        Publish();

        // Returns when the server lists exactly one picture and it is the current one; while the
        // old and new names are both listed, the pattern fails and stepping goes on. The server is
        // asked only after the task has completed, as the first condition short-circuits.
        string Publish()
        {
            var taking = CarIconMaker.Current.MakeCarIcon(car);
            while (!taking.IsCompleted || Stored() is not [var stored] || stored != CarIconMaker.GetPictureName(car)) host.Step(1 / 60.0, draws: false);
            Assert.Empty(Directory.GetFiles(CarImageUploader.CarIconsPath, car.Id + "*"));
            return CarIconMaker.GetPictureName(car)!;
        }

        string[] Stored() => session.Run(Services.Server.MethodExecutor.GetAvailableCarIcons("", car.Id)).FileNames!;

        // File.Copy throws if the target exists, so leaving the red picture a second time relies
        // on the upload having removed the first.
        string Leave(string name)
        {
            var path = Path.Combine(CarImageUploader.CarIconsPath, name);
            File.Copy(CarIconMaker.FindFile(red)!, path);
            return path;
        }
    }

    /// <summary>
    /// Two names contain a separator and one is the parent folder; all must give null, the same as
    /// a name without a stored picture.
    /// </summary>
    [Theory]
    [InlineData("../preferences")]
    [InlineData("..")]
    [InlineData("a/b")]
    [InlineData("")]
    public void ANameFromAServerCannotPointToAnotherFile(string name) => Assert.Null(CarIconMaker.FindFile(name));
}
