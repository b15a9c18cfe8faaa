namespace QVX.UI;

public sealed class ShopScreenModel
{
    /// <summary>Of the daily deals; zero elsewhere.</summary>
    public TimeSpan TimeToNextShop { get; set; }

    /// <summary>What the tab offers, in its order.</summary>
    public List<ShopItemModel> Items { get; set; } = [];

    /// <summary>Null before the first choice.</summary>
    public ShopTabView? CurrentTabView { get; set; }

    /// <summary>A shop is on its way, or a purchase.</summary>
    public bool IsBusy { get; set; }

    /// <summary>The shop has not answered.</summary>
    public bool HasFailed { get; set; }

    /// <summary>There are deals that the player has not seen.</summary>
    public bool HasNewDeals { get; set; }
}
