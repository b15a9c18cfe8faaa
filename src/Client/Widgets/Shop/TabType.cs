namespace QVX.UI;

/// <summary>The contents of a shop tab.</summary>
public enum TabType
{
    CurrenciesSoft = 0,
    CurrenciesGold = 1,
    RandomBoxes = 2,
    Grid = 3,
    DailyDeals = 4,
    FeaturedDrops = 5,
}

/// <summary>Handles clicks on offers. Implemented by the shop's presenter.</summary>
public interface IShopOfferHandler
{
    void OnShopItemClicked(ShopItemModel model);
    void OnInfoShopItemClicked(ShopItemModel model);
}
