using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra.Ui;

namespace QVX.Tests.Widgets;

public sealed class PriceTests : IDisposable
{
    private readonly WidgetStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void AReusedPriceKeepsNothingOfThePreviousOne()
    {
        UIPrice price = new();
        _stage.Add(price, price.Build(Place.Size(200, 40)));
        var soft = _stage.Player.Items!.SoftCurrencyItem;
        _stage.Player.SetAmount("soft", 1500);

        (ItemAmount Price, string Text, bool IsTooDear, bool HasCoin)[] shown =
        [
            (new(soft, 1500), "1,500", false, true),
            (new(soft, 1501), "1,501", true, true),
            (new(soft, 0), LocalizationKey.FreePrice.Localize(), false, false),
            (new(soft, 90_000), "90,000", true, true),
            (ItemAmount.None, LocalizationKey.NoPrice.Localize(), false, false),
            (new(soft, 12.5m), "12.5", false, true),
        ];
        foreach (var (amount, text, isTooDear, hasCoin) in shown)
        {
            price.Display(amount);
            Assert.Equal((text, isTooDear, hasCoin), (price.PriceText.Text, price.PriceText.OwnColor is not null, price.CurrencyIcon!.Object.ActiveInHierarchy));
        }
    }

    [Fact]
    public void APriceIsNoLongerMarkedOnceThePlayerCanAffordIt()
    {
        UIPrice price = new();
        _stage.Add(price, price.Build(Place.Size(200, 40)));
        _stage.Player.SetAmount("soft", 10);
        price.Display(new ItemAmount(_stage.Player.Items!.SoftCurrencyItem, 20));
        Assert.Equal(Style.BadText, price.PriceText.OwnColor);

        _stage.Player.SetAmount("soft", 20);
        Screens.ReportChange();
        _stage.Settle();
        Assert.Null(price.PriceText.OwnColor);
    }

    [Theory]
    [InlineData(7, 10, "-30%")]
    [InlineData(2, 3, "-33%")] // the fraction is truncated
    [InlineData(10, 10, null)]
    [InlineData(10, 0, null)]
    public void ADiscountIsShownInWholePercent(int now, int before, string? tag)
    {
        var price = Discount();
        price.DisplayVirtualPrice(new(_stage.Player.Items!.SoftCurrencyItem, now), before);

        Assert.Equal(tag, price.DiscountBlock!.ActiveSelf ? price.DiscountText!.Text : null);
        Assert.Equal(tag is not null, price.WithoutDiscountPrice.Object.ActiveSelf);
    }

    [Fact]
    public void RealMoneyIsFormattedForItsCountryAndNeverLeftFromAnotherOffer()
    {
        var price = Discount();
        price.Repaint(new() { FiatLocalizedPrice = 4.99m, IsoCurrencyCode = "USD", CustomData = new ShopItemCustomData { OriginalPrice = 9.99f } });
        Assert.Equal(("USD 4.99", "<s>USD 9.99</s>"), (price.FiatPrice.Text, price.FiatWithoutDiscountPrice.Text));

        price.Repaint(new() { FiatLocalizedPrice = 3, IsoCurrencyCode = "QQQ" });
        Assert.Equal(("3.00 QQQ", false), (price.FiatPrice.Text, price.FiatWithoutDiscountPrice.Object.ActiveSelf));

        price.Repaint(new() { Price = new(_stage.Player.Items!.HardCurrencyItem, 5) });
        Assert.False(price.FiatPrice.Object.ActiveSelf);
        Assert.Equal("5", price.Price.PriceText.Text);
    }

    [Fact]
    public void AnOfferAtItsPurchaseLimitIsHiddenUntilItsCardShowsAnother()
    {
        ShopItemView card = new();
        _stage.Add(card, card.Build(Place.Size(511, 384)));
        ShopItemModel open = new() { Description = "Gems", Price = new(_stage.Player.Items!.SoftCurrencyItem, 1) }, done = new() { IsPurchaseLimitReached = true };

        card.Repaint(done, TabType.Grid);
        Assert.False(card.Object.ActiveSelf);
        card.Repaint(open, TabType.Grid);
        Assert.True(card.Object.ActiveSelf && card.BuyButton.IsInteractable);
    }

    [Theory, InlineData("Icons/Modes/Cup"), InlineData("")]
    public void ACardDoesNotWaitForThePictureOfItsPreviousOffer(string next)
    {
        ShopItemView card = new();
        _stage.Add(card, card.Build(Place.Size(511, 384)));
        card.Repaint(new() { ImageUrl = "http://127.0.0.1:1/former.png" }, TabType.Grid);
        Assert.True(card.ImagePreloader.ActiveSelf);

        card.Repaint(new() { ImageUrl = next }, TabType.Grid);
        _stage.Settle();
        Assert.Equal((false, true, next != ""), (card.ImagePreloader.ActiveSelf, card.Image.Object.ActiveSelf, card.Image.Enabled));
    }

    private UIDiscountPrice Discount()
    {
        UIDiscountPrice price = new();
        _stage.Add(price, new("card") { price.Build(Place.Size(400, 72)), price.BuildTag(Place.Size(92, 36)) });
        return price;
    }
}
