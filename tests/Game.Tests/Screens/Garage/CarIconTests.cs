using QVX.Tests.Session;
using Util;
using Vantra;

namespace QVX.Tests;

[Collection("window")]
public sealed class CarIconTests
{
    [Fact]
    public async Task ACarWithALookOfItsOwnIsPhotographedOnceAndItsLastPictureGoes()
    {
        using var host = new GameHost("test", 64, 36, offscreen: true);
        var player = new DemoPlayer(TestContent.Balance, "kettra_boxen");
        Services.Set<IPlayer>(player);
        var car = player.Context.Cars[0];
        Assert.Null(CarIconMaker.NameOf(car));
        Assert.False(await CarIconMaker.Current.Make(car));

        var red = Paint("#FF0000FF");
        var blue = Paint("#0000FFFF");
        Assert.NotNull(CarIconMaker.FindFile(blue));
        Assert.Null(CarIconMaker.FindFile(red));
        Assert.False(await CarIconMaker.Current.Make(car));

        string Paint(string color)
        {
            car.State.Customization = car.State.Customization with { PaintColor = color };
            var taking = CarIconMaker.Current.Make(car);
            while (!taking.IsCompleted) host.Step(1 / 60.0, draws: false);
            Assert.True(taking.Result);
            return CarIconMaker.NameOf(car)!;
        }
    }

    [Theory]
    [InlineData("../preferences")]
    [InlineData("..")]
    [InlineData("a/b")]
    [InlineData("")]
    public void ANameFromAServerLeadsToNoOtherFile(string name) => Assert.Null(CarIconMaker.FindFile(name));
}
