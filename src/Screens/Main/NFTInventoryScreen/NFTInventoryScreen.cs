using QVX.Cloud.Shared.Logger;
using Vantra;

namespace QVX.UI;

/// <summary>The player's collector's pieces: workshops, which a club can use, and spark plugs.</summary>
public sealed class NFTInventoryScreen : ScreenPresenter<NFTInventoryScreen, NFTInventoryScreenModel, NFTInventoryScreenView, NFTInventoryScreenPresenter>
{
    private bool _installWorkshopMode;

    /// <summary>Has the player choose a workshop for his club. Empty when he left without one.</summary>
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

    protected override void OnDisable()
    {
        _installWorkshopMode = false;
        base.OnDisable();
    }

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
