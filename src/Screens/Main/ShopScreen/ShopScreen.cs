using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells bundles, boxes, tickets and gems in two presses; the contents and the price are always shown before the second one.</summary>
public sealed class ShopScreen : ScreenPresenter<ShopScreen, ShopScreenModel, ShopScreenView, ShopScreenPresenter>
{
    private const double LongestWait = .5;

    private string? _firstShop;

    /// <param name="shop">The shop to open first, such as "club" or "gems".</param>
    public static async Task OpenFor(string shop)
    {
        Screen._firstShop = shop; // before the opening that shows it
        try { await Open(); }
        finally { Screen._firstShop = null; }
    }

    /// <summary>Shows the loading indicator while something else loads that the player has requested.</summary>
    public void ActivatePreloader(bool isActive) => View!.ActivatePreloader(isActive);

    /// <summary>Waits a moment for the first offers, which decide with which tab the shop begins.</summary>
    protected override async Task AsyncActivate()
    {
        await base.AsyncActivate();
        for (var latest = GameTime.UnscaledNow + LongestWait; View!.IsOpening && GameTime.UnscaledNow < latest;) await RepaintAsyncTask();
    }

    protected override void LoadData()
    {
        View!.ResetToggles(_firstShop);
        Presenter.OnOpened();
    }

    [Address("Screens/ShopScreen")]
    private static SceneObject Template()
    {
        ShopScreen screen = new();
        var tree = screen.Build(new ShopScreenView());
        screen.Presenter.Setup(screen);
        screen.View!.Begin();
        return tree;
    }
}

public sealed class ShopScreenModel
{
    /// <summary>The time until new daily deals; zero in other tabs.</summary>
    public TimeSpan TimeToNextShop { get; set; }

    /// <summary>The offers of the tab, in their order.</summary>
    public List<ShopItemModel> Items { get; set; } = [];

    /// <summary>Null until a tab was selected.</summary>
    public ShopTabView? CurrentTabView { get; set; }

    /// <summary>Whether a shop is loading or a purchase is running.</summary>
    public bool IsBusy { get; set; }

    /// <summary>Whether the shop could not be loaded.</summary>
    public bool HasFailed { get; set; }

    /// <summary>Whether there are deals that the player has not seen.</summary>
    public bool HasNewDeals { get; set; }
}
