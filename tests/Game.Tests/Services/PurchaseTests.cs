using QVX.Tests.Session;
using QVX.UI;
using static QVX.Tests.NewPlayerGame;

namespace QVX.Tests;

public sealed class PurchaseTests
{
    public enum Way { Good, TooPoor, Refused, Lost, AnswerLost, Offline, DiskFull, Twice }

    /// <summary>Returns an offer of gems for coins.</summary>
    private static ShopItemModel FindGems(NewPlayerGame game)
    {
        var shop = game.Session.Run(Services.ShopService.GetRegularShop("gems"))!;
        return shop.CurrentTab!.Items!.Select(ShopItemModel.FromItem).First(offer => offer.Price.ItemName == "soft" && offer.CountItem?.Name == "hard");
    }

    [Theory]
    [InlineData(Way.Good, 1), InlineData(Way.TooPoor, 0), InlineData(Way.Refused, 0), InlineData(Way.Lost, 1), InlineData(Way.AnswerLost, 1)]
    [InlineData(Way.Offline, 0), InlineData(Way.DiskFull, 0), InlineData(Way.Twice, 2)]
    public void MoneyAndGoodsAlwaysMatch(Way way, int bought)
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar(); // unlocks the shop
        var session = game.Session;
        var offer = FindGems(game);
        game.Give("soft", way == Way.TooPoor ? -Amount("soft") : 100_000);
        if (way == Way.Refused) offer.ShopId = "nothing";
        var (coins, gems, told) = (Amount("soft"), Amount("hard"), new List<bool>());
        ShopService.OnPurchaseCompleted += (isBought, _) => told.Add(isBought);

        var faults = way switch { Way.Lost or Way.AnswerLost => 2, Way.Offline => int.MaxValue, _ => 0 };
        session.Link.OnCall = _ => faults-- > 0 ? way == Way.AnswerLost ? Fault.ResponseLost : Fault.Lost : Fault.None;
        if (way == Way.DiskFull) session.Files.WritesLeft = 0;
        session.Run(Task.WhenAll(Enumerable.Range(0, way == Way.Twice ? 2 : 1).Select(_ => Services.ShopService.TryBuyItem(offer, "gems", null, null))));
        session.Run(.1);
        Assert.Equal(way is Way.TooPoor or Way.Refused, InfoPopup.Screen.IsActive);
        Assert.Equal(way is Way.Offline or Way.DiskFull, session.Errors.Count > 0); // one message, not two
        faults = 0;
        session.Files.WritesLeft = int.MaxValue;
        session.Run(Services.User.ReloadState());

        Assert.Equal((coins - bought * offer.Price.Amount, gems + bought * offer.Count), (Amount("soft"), Amount("hard")));
        Assert.Equal(bought > 0 ? Enumerable.Repeat(true, bought) : [false], told);
        session.AssertInSync();
    }

    /// <summary>A payment in the platform's store may still be pending.</summary>
    [Fact]
    public void NobodyIsToldThatAFailedPurchaseForMoneyWasNotCharged()
    {
        using var game = new NewPlayerGame();
        game.Session.Run(Services.ShopService.TryBuyItem(new() { InAppPurchaseName = "gems" }, "gems", null, null));
        Assert.Equal("lbl_store_purchase_error", InfoPopup.Screen.MessageLabel.Text);
    }
}
