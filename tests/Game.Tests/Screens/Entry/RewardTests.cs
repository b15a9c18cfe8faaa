using Balance.Assets;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Ui;
using QVX.Tutorial;
using QVX.UI;
using QVX.UI.InventoryRewardItems;
using Server.Data.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class RewardTests
{
    [Fact]
    public void ThePictureOfACarDoesNotAppearWithTheNextReward()
    {
        using var visit = new SocialVisit();
        var car = Services.Balance.Cars.First(static car => !car.Hide);
        SpecialRewardsPopup.Open(new IssuedInventory { Items = [new() { ItemName = "Hubcap" }, new() { ItemClass = "Car", ExternalId = car.Id }] }, null);
        visit.Wait<SpecialRewardsPopup>();
        var reward = SpecialRewardsPopup.Screen.Object.GetBelow<RewardAmountItem>()!;
        visit.Press(Key.Return);
        visit.Until(() => reward.Title!.Text == "Hubcap");
        visit.Game.Run(car.CarIcon.LoadAsync());
        visit.Game.Run(.1);
        Assert.False(reward.CarImage!.Enabled);
    }

    /// <summary>The result continues when the popup is closed. An error closes both, and leads to the title page.</summary>
    [Fact]
    public void AResultThatAnErrorHasClosedLeadsNowhere()
    {
        using var visit = new SocialVisit();
        Services.Set<INavigator>(new GarageDeepLink());
        visit.Game.Run(Services.User.Execute(new PlayerFinishTutorialCommand(nameof(CustomTriggerId.RaceLose))));
        var points = Services.User.CurrentCarBalance!.CarClass.DivisionCurrency;
        RaceSettings race = new() { RaceBalance = Services.Balance.RaceModes.First(static mode => mode.Mode == RaceMode.Divisions), OwnerCar = Services.User.CurrentCarBalance.AssetName };
        visit.Game.Run(RaceResultScreen.Open(new(new() { Settings = race }, new Dictionary<RewardType, ItemArray> { [RewardType.DivisionScore] = new(new ItemAmount(points, 8)) }, 0)));
        RaceResultScreen.GetPresenter().OnNextButton();
        visit.Wait<DivisionsUpdateLevelPopup>();

        Screens.CloseAll();
        visit.Game.Run(ScreenA.Open());
        visit.Game.Run(2);
        Assert.IsType<ScreenA>(Screens.CurrentScreen);
    }

    /// <summary>In a division, a defeat pays too, and costs points.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AllRewardsAreShownBeforeTheRepairOfAWornCar(bool isWin)
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.User.Execute(new PlayerFinishTutorialCommand(isWin ? nameof(CustomTriggerId.RaceWin) : nameof(CustomTriggerId.RaceLose))));
        var car = Services.User.CurrentCar!.State;
        car.DurabilityState.Wear(int.MaxValue);
        RaceSettings race = new() { RaceBalance = Services.Balance.GetRaceByMode(RaceMode.Divisions), OwnerCar = car.Balance.AssetName };
        visit.Game.Run(RaceResultScreen.Open(new(new() { Settings = race, IsWin = isWin }, new Dictionary<RewardType, ItemArray>
        {
            [RewardType.Base] = new(new ItemAmount(Services.Balance.GetItem("soft"), 8)), [RewardType.DivisionScore] = new(new ItemAmount(car.Balance.CarClass.DivisionCurrency, isWin ? 8 : -8)),
        }, 0)));
        visit.Game.Run(.6);
        visit.Press(Key.Return);
        visit.Game.Run(.6);
        visit.Press(Key.Return);
        visit.Wait<DivisionsUpdateLevelPopup>();
    }

    [Fact]
    public void ACarThatCanStillRaceIsNotCalledWornOut()
    {
        using var visit = new SocialVisit();
        var car = Services.User.CurrentCar!.State;
        car.DurabilityState.SetDurabilityUnits(1);
        visit.Game.Run(RaceResultScreen.Open(new(new() { Settings = new() { RaceBalance = Services.Balance.GetRaceByMode(RaceMode.Campaign), OwnerCar = car.Balance.AssetName } }, new Dictionary<RewardType, ItemArray>(), 0)));
        Assert.Equal((0, false), (RaceResultScreen.GetPresenter().Model.Durability, RaceResultScreen.GetPresenter().Model.IsNeedRepairCar));
    }

    [Fact]
    public void ADialogueThatAnErrorHasClosedIsShownAgain()
    {
        using var visit = new SocialVisit();
        foreach (var isRead in (bool[])[false, true])
        {
            Services.Tutorial.RunStep(CustomTriggerId.CampaignRaceStart).Forget();
            visit.Wait<DialogPopup>();
            if (isRead) visit.Press(Key.Return, Key.Return);
            else Screens.CloseAll();
            visit.Game.Run(ScreenA.Open());
            visit.Game.Run(1);
            Assert.Equal(isRead, Services.Tutorial.IsTutorialCompleted(CustomTriggerId.CampaignRaceStart));
        }
    }

    [Fact]
    public void ASingleRewardIsNeverShownAsZero()
    {
        using var visit = new SocialVisit();
        var reward = new RewardAmountItem();
        Scenes.Persistent.Add(reward.BuildCard(Place.Size(210, 160)));
        reward.Repaint(new(Services.Balance.GetItem("hard"), 1), isLocked: false);
        reward.Appear(delay: 0);
        for (var frame = 0; frame < 40; frame++)
        {
            visit.Game.Run(.02);
            Assert.Equal("1", reward.Amount.Text);
        }
    }
}
