using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells bundles, boxes, tickets and gems: two presses, and the second always shows what one gets and what it costs.</summary>
public sealed class ShopScreen : ScreenPresenter<ShopScreen, ShopScreenModel, ShopScreenView, ShopScreenPresenter>
{
    /// <param name="shop">That it begins with: "club", "gems".</param>
    public static async Task OpenFor(string shop)
    {
        await Open();
        Screen.View!.MainTabGroup.Tabs.Find(tab => tab.ShopTabView!.ShopName == shop)!.SetToggleValue(true);
    }

    /// <summary>While something else loads that the player has asked for.</summary>
    public void ActivatePreloader(bool isActive) => View!.ActivatePreloader(isActive);

    protected override void OnWake()
    {
        Presenter.Setup(this);
        View!.Begin();
    }

    protected override void OnEnable()
    {
        View!.ResetToggles();
        Presenter.OnOpened();
        base.OnEnable();
    }

    [Address("Screens/ShopScreen")]
    private static SceneObject Template() => new ShopScreen().Build(new ShopScreenView());
}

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
