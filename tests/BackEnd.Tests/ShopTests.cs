using QVX.BackEnd;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Items;

namespace QVX.Tests;

public sealed class ShopTests : IDisposable
{
    private readonly TestBackEnd _city = new();
    private readonly TestClient _player;

    public ShopTests()
    {
        _player = TestClient.SignedIn(_city);
        _player.BuyCar();
        _city.Grant(_player, game =>
        {
            foreach (var item in new[] { "soft", "hard" }) game.Inventory.AddItem(new ItemAmount(TestBackEnd.Rules.GetItem(item), 1000), ItemSourceType.Admin, "test");
        });
        _player.Load();
    }

    public void Dispose() => _city.Dispose();

    [Fact]
    public void DailyDealsChangeEveryDayAndCanBeRefreshedForAPrice()
    {
        var today = Deals();
        Assert.Equal("", _player.Buy("tab_2_daily", today[0]).Error);
        Assert.Equal(0, Deals()[0].ActualEligibleQuantity);
        Assert.NotEqual("", _player.Buy("tab_2_daily", today[0]).Error);

        var hard = Amount("hard");
        Assert.True(_player.Call(new RefreshDailyShopCall("tab_2_daily", Price: 0)).IsError); // the price was shown before midnight
        Assert.Equal(hard, Amount("hard"));
        Assert.False(_player.Call(new RefreshDailyShopCall("tab_2_daily")).IsError);
        Assert.True(Amount("hard") < hard);
        _player.AssertInSync();
        Assert.DoesNotContain(Deals(), deal => today.Any(old => old.ShopEntityId == deal.ShopEntityId));

        var refreshed = Deals();
        _city.Time.Sleep(TimeSpan.FromDays(1));
        Assert.NotEqual("", _player.Buy("tab_2_daily", refreshed[1]).Error); // the deal has expired
        Assert.All(Deals(), deal => Assert.True(deal.ActualEligibleQuantity > 0));
    }

    [Fact]
    public void DailyDealsIncludeAClubsWorkshopOnlyOnceClubsAreOpen()
    {
        Assert.DoesNotContain(Week(), name => name == "shop_daily_3_4");
        _city.Grant(_player, game => game.PlayerState.CampaignProgress.LatestPassedRace = new(1, 3, 2));
        Assert.Contains(Week(), name => name == "shop_daily_3_4");

        string?[] Week() => [.. Enumerable.Range(0, 7).SelectMany(_ =>
        {
            _city.Time.Sleep(TimeSpan.FromDays(1));
            return Deals().Select(deal => deal.Name);
        })];
    }

    /// <summary>A new player has not unlocked the races that need them.</summary>
    [Fact]
    public void NoDayBeginsWithADealOfTickets()
    {
        for (var day = 0; day < 7; day++)
        {
            _city.Time.Sleep(TimeSpan.FromDays(1));
            Assert.DoesNotContain("tickets", Deals()[0].DisplayName);
        }
    }

    [Fact]
    public void ALimitedOfferIsUnlockedByARaceAndCountsOnceEvenAfterACrash()
    {
        var featured = _player.Call(new GetShopCall("featured")).Shop!.CurrentTab!.Items!;
        Assert.Empty(featured);
        _city.Grant(_player, game => game.PlayerState.CampaignProgress.LatestPassedRace = new(1, 2, 5));

        var offer = _player.FindOffer("featured", "shop_featured_first_night");
        Assert.Equal("", _player.Buy("featured", offer).Error);
        Assert.Equal(0, _player.FindOffer("featured", offer.Name!).ActualEligibleQuantity);

        // The client crashed before counting the purchase.
        _city.Restart();
        var again = TestClient.SignedIn(_city, _player.InternalId);
        Assert.Equal([offer.Name!], again.Game.PlayerState.ShopState.LimitedPurchases);
        Assert.False(again.Send(new IncrementLimitedPurchaseCommand(offer.Name!)).IsSuccess);
        again.AssertInSync();
    }

    /// <summary>The client counts each purchase until it loads the shop again.</summary>
    [Fact]
    public void ARichPlayerCannotBuyUpAnOfferWithoutALimit()
    {
        var gems = _player.FindOffer("gems", "shop_gems_1");
        Assert.True(gems.ActualEligibleQuantity > 10_000);
        Assert.Equal(99, gems.CartLimit); // of one order
    }

    [Fact]
    public void ABoxDrawsItemsByTheirWeights()
    {
        var shown = _player.Call(new GetShopDropTableByIdCall("box_tool"));
        Assert.Equal(10, shown.Items!.Count + shown.VirtualCurrencyItems!.Count);
        Assert.Contains(_player.Call(new GetShopBundleByIdCall("shop_boxes_tool")).DropTables!, table => table.Id == "box_tool");

        var result = _player.Buy("boxes", _player.FindOffer("boxes", "shop_boxes_tool"));
        Assert.Equal(2, result.IssuedInventory!.CombineItems().Count);

        var (box, entries, random) = (_city.City.ShopBoxes.First(box => box.Name == "box_glove"), _city.City.ShopBoxEntries, new Random(1));
        var drawn = Enumerable.Range(0, 4000).SelectMany(_ => Boxes.Draw(box, entries, random)).CountBy(entry => entry.Name).ToDictionary();
        Assert.InRange(drawn["glove_01"] / (double)drawn["glove_08"], 4, 6.5); // the weights are 300 and 50, but no item comes twice
    }

    [Fact]
    public void CoinPricesRiseWithProgressExceptForOffersUnlockedByARace()
    {
        _city.Grant(_player, game => game.PlayerState.CampaignProgress.LatestPassedRace = new(2, 1, 5));
        int?[] before = Prices();
        _city.Grant(_player, game => game.AddCar(Guid.NewGuid().ToString(), 0, new(TestBackEnd.Rules.Cars.First(car => car.CarClass.Name == "B").Id, false, "")));
        Assert.Equal([before[0] * (int)_city.City.PriceFactors["B"], before[1], before[2]], Prices());
        Assert.True(before[2] > 2 * before[1]); // opened in class C, where races pay more

        int?[] Prices() =>
        [
            _player.FindOffer("gems", "shop_gems_1").VirtualCurrencyPrice, _player.FindOffer("featured", "shop_featured_first_night").VirtualCurrencyPrice,
            _player.FindOffer("featured", "shop_featured_day_shift").VirtualCurrencyPrice,
        ];
    }

    [Fact]
    public void APlayerPaysTheShownPriceOrTheOrderIsRefused()
    {
        var (offer, coins) = (_player.FindOffer("gems", "shop_gems_1"), Amount("soft"));
        var shown = (decimal)offer.VirtualCurrencyPrice!;
        Assert.NotEqual("", Order(shown - 1));
        Assert.Equal(coins, Amount("soft"));
        Assert.Equal("", Order(shown));
        Assert.Equal(coins - shown, Amount("soft"));

        string? Order(decimal price)
        {
            var order = new OrvaneShopOrder { ShopName = "gems", Price = price };
            order.PlaceItemOrder(offer.ShopEntityId!, 1);
            var error = _player.Call(new CreateShopOrderCall(order)).Error;
            _player.Load();
            return error;
        }
    }

    [Fact]
    public void TheDealerSellsAClassToPlayersWhoHaveWonTheOneBelow()
    {
        _city.Grant(_player, game => game.Inventory.AddItem(new ItemAmount(TestBackEnd.Rules.GetItem("soft"), 100_000), ItemSourceType.Admin, "test"));
        Assert.NotEqual("", Buy("offer_mizara_kado"));

        _city.Grant(_player, game => game.PlayerState.CampaignProgress.LatestPassedRace = new(1, 4, 5));
        Assert.Equal("", Buy("offer_mizara_kado"));
        Assert.NotEqual("", Buy("offer_brannock_drover"));

        string? Buy(string offer) => _player.Buy("Car Dealer", _player.FindOffer("Car Dealer", offer)).Error;
    }

    private ShopItem[] Deals() => _player.Call(new GetDailyShopCall("tab_2_daily")).Shop!.CurrentTab!.Items!;

    private decimal Amount(string item) => _player.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem(item)!);
}
