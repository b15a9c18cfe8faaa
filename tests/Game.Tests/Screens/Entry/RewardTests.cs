using Balance.Assets;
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
