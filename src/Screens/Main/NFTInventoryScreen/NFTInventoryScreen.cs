using Vantra;

namespace QVX.UI;

/// <summary>The player's collectibles: workshops, which a club can use, and spark plugs.</summary>
public sealed class NFTInventoryScreen : ScreenPresenter<NFTInventoryScreen, NFTInventoryScreenModel, NFTInventoryScreenView, NFTInventoryScreenPresenter>
{
    private bool _installWorkshopMode;

    /// <summary>Lets the player choose a workshop for their club, and returns the id of its token; empty if they left without one.</summary>
    public static async Task<string> SelectWorkshop()
    {
        Screen._installWorkshopMode = true;
        await Open();
        await Wait.Until(static () => !Screens.IsInStack<NFTInventoryScreen>() || GetPresenter().SelectedNftId.Length > 0);
        return GetPresenter().SelectedNftId;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Load().Forget();
    }

    /// <summary>Until then, the player may have been in the shop or in the settings, and still wants to choose a workshop.</summary>
    protected override void OnLeftStack() => _installWorkshopMode = false;

    private async Task Load()
    {
        View!.ShowLoading(true);
        try
        {
            await Presenter.Init(this, _installWorkshopMode);
        }
        catch (Exception e)
        {
            Log.Error(e); // the lists are empty then, and say so
        }
        finally
        {
            if (this.Exists())
            {
                View.ShowLoading(false);
                StartRepaintAsync();
            }
        }
    }

    [Address("Screens/NFTInventoryScreen")]
    private static SceneObject Template() => new NFTInventoryScreen().Build(new NFTInventoryScreenView());
}

public sealed class NFTInventoryScreenModel
{
    public enum Tab { Unknown = 0, Workshops = 1, Sparks = 2 }

    public Tab CurrentTab { get; set; } = Tab.Workshops;
    public NFTInventoryItemModel? SelectedItem { get; set; }

    /// <summary>The items of the current tab.</summary>
    public List<NFTInventoryItemModel> Items { get; set; } = [];

    /// <summary>The player's name at the publisher.</summary>
    public string? OrvaneName { get; set; }
    public bool CanManageWorkshops { get; set; }
    public bool IsLoggedIn { get; set; }

    /// <summary>Whether a workshop for the club is being chosen.</summary>
    public bool InstallingWorkshop { get; set; }
}
