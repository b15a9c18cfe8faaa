namespace QVX.UI;

/// <summary>What a tab of the shop holds.</summary>
public enum TabType
{
    CurrenciesSoft = 0,
    CurrenciesGold = 1,
    RandomBoxes = 2,
    Grid = 3,
    DailyDeals = 4,
    FeaturedDrops = 5,
}

/// <summary>Takes the presses on offers; the shop's presenter is one.</summary>
public interface IShopOffers
{
    void OnShopItemClicked(ShopItemModel model);
    void OnInfoShopItemClicked(ShopItemModel model);
}
