using System.Diagnostics;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>Work on a car by keys alone, with the real back end behind the screens.</summary>
public sealed class WorkshopTests : IDisposable
{
    private readonly GameStage _stage = new();
    private readonly TestSession _game;

    public WorkshopTests()
    {
        _game = TestSession.With(cars: ["kettra_boxen"], soft: 50_000);
        Services.MakeGameServices();
        _game.Run(Services.User.ReloadUser());
        _game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(TestEvening.Item("hard"), 50), "")));
        _game.Run(1);
        Open(GarageScreen.Open());
    }

    private static CarStateObject Car => Services.Player.CurrentCar!;

    public void Dispose()
    {
        _game.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void AnUpgradeIsPaidGoesInAndTheNextOneFollows()
    {
        Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        var model = CarUpgradeScreen.Screen.Presenter.Model;
        var (money, price, power) = (TestEvening.Amount("soft"), model.CurrentUpgrade!.Costs.TotalAmount, Value(CarParameterModel.Stat.Power));
        var first = model.CurrentUpgrade.Balance;

        Press(Key.Return);
        Until(() => model.CurrentUpgrade.IsInstalling);
        Assert.Equal(money - price, TestEvening.Amount("soft"));

        _game.Run(first.InstallDuration.TotalSeconds + 1);
        Until(() => model.CurrentUpgrade.Balance != first);
        Assert.Equal(("2", UpgradeType.Engine), (model.CurrentUpgrade.InstalledCount, model.CurrentUpgrade.Type));
        Assert.Equal(power.Value + power.AddValue, Value(CarParameterModel.Stat.Power).Value); // as it was promised
        Escape();

        (float Value, float AddValue) Value(CarParameterModel.Stat stat)
        {
            model.ParametersModel!.GetStat(stat).GetValue(out var value, out var addValue);
            return (value, addValue);
        }
    }

    [Fact]
    public void AWornCarIsRepairedAndTheRestOfTheTimeIsPaid()
    {
        _game.Run(Services.User.Execute(new AdminSetDurabilityCommand(.29, Car.Id, "")));
        Open(DurabilityScreen.OpenForCar(Car.Id, Services.UserWorkshop));
        var model = DurabilityScreen.Screen.Presenter.Model;
        var (money, gems, price) = (TestEvening.Amount("soft"), TestEvening.Amount("hard"), model.PaidOffer.Cost!.Amount);
        Assert.Equal(29, model.Percent);

        Press(Key.Return);
        Until(() => model.MaintenanceType == MaintenanceType.Paid);
        Assert.Equal(money - price, TestEvening.Amount("soft"));
        Press(Key.Return);
        _game.Run(1);
        Assert.Equal((false, MaintenanceType.None), (model.IsWaiting, model.MaintenanceType));
        Assert.True(model.IsFullDurability);
        Assert.True(TestEvening.Amount("hard") < gems);
        Escape();
    }

    private void Open(Task opening)
    {
        Until(() => opening.IsCompleted);
        Until(() => Screens.CurrentScreen is { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
    }

    private void Escape()
    {
        Press(Key.Escape);
        Until(() => Screens.CurrentScreen is GarageScreen { IsActive: true });
        Assert.Empty(_stage.Errors);
        _game.AssertSame();
    }

    private void Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        _game.Step();
        Input.Feed(InputEvent.Release(key));
        _game.Step();
    }

    /// <summary>What other threads do comes late on a busy machine.</summary>
    private void Until(Func<bool> condition)
    {
        for (var begun = Stopwatch.GetTimestamp(); !condition(); Thread.Yield())
        {
            Assert.True(Stopwatch.GetElapsedTime(begun).TotalSeconds < 30, $"It did not come to that.\n{string.Join('\n', _stage.Errors)}");
            _game.Step();
        }
    }
}
