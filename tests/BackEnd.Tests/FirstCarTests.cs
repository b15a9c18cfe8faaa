using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Items;

namespace QVX.Tests;

/// <summary>Players cannot earn anything without a car, so each must be able to get a first one.</summary>
public sealed class FirstCarTests : IDisposable
{
    private readonly TestBackEnd _city = new();
    private readonly TestClient _player;

    public FirstCarTests() => _player = TestClient.SignedIn(_city);

    private int Coins => (int)_player.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!);

    public void Dispose() => _city.Dispose();

    /// <summary>Checks a player with access to all shops, on each day of a week.</summary>
    [Fact]
    public void TheMoneyForTheFirstCarCannotBeSpentOnAnythingElse()
    {
        _city.Grant(_player, game => game.PlayerState.CampaignProgress.LatestPassedRace = new(5, 4, 5));
        var tried = 0;
        for (var day = 0; day < 7; day++, _city.Time.Sleep(TimeSpan.FromDays(1)))
            foreach (var tab in _city.City.ShopTabs)
                foreach (var offer in _player.Call(new GetShopCall(tab.Name)).Shop!.CurrentTab!.Items!)
                {
                    Assert.NotEqual("", _player.Buy(tab.Name, offer).Error);
                    tried++;
                }
        Assert.True(tried > 100);
        Assert.Equal(1000, Coins);
        _player.BuyCar();
        Assert.Equal(0, Coins);
        _city.Grant(_player, game => game.Inventory.AddItem(new ItemAmount(TestBackEnd.Rules.GetItem("soft"), 200), ItemSourceType.Admin, "test"));
        Assert.Equal("", _player.Buy("gems", _player.FindOffer("gems", "shop_gems_1")).Error);
    }

    [Theory]
    [InlineData(0, 1000)]
    [InlineData(700, 1000)]
    [InlineData(1200, 1200)]
    public void APlayerWhoHasAlreadySpentItCanStillBuyACar(int had, int has)
    {
        SetCoins(had);
        _city.Restart();
        var again = TestClient.SignedIn(_city, _player.InternalId);
        Assert.Equal(has, again.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!));
        again.AssertInSync();
        again.BuyCar();

        // Later, a player may become as poor as they like.
        _city.Restart();
        Assert.Equal(has - 1000, TestClient.SignedIn(_city, _player.InternalId).Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!));
    }

    private void SetCoins(int amount) => _city.Grant(_player, game =>
        game.Inventory.AddItem(new ItemAmount(TestBackEnd.Rules.GetItem("soft"), amount - Coins), ItemSourceType.Admin, "test"));
}
