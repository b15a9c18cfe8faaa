using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Orvane;
using QVX.Nft;
using QVX.NftWorkshop;
using Vantra;
using static QVX.UI.NFTInventoryScreenModel;

namespace QVX.UI;

public sealed class NFTInventoryScreenPresenter : Presenter<NFTInventoryScreenModel>
{
    private readonly List<NFTInventoryItemModel> _listWorkshops = [], _listSparks = [];
    private NFTInventoryScreen? _screen;

    /// <summary>The workshop that was chosen for the club; empty before.</summary>
    public string SelectedNftId { get; private set; } = "";

    /// <summary>Whether the player owns a workshop that can be installed in a club now.</summary>
    public static bool HasWorkshopForClub =>
        Services.NftInventory.Items?.Any(static item => WorkshopData.IsWorkshop(item) && GetItemState(item, installWorkshop: true) == WorkshopState.CanBeInstalled) == true;

    /// <summary>Reads what the player owns now.</summary>
    public async Task Init(NFTInventoryScreen screen, bool installWorkshop)
    {
        _screen = screen;
        (Model.InstallingWorkshop, SelectedNftId, Model.SelectedItem, Model.CurrentTab) = (installWorkshop, "", null, Tab.Workshops);
        ClearLists();
        if (Services.User.GameContext is null) return;
        await Task.WhenAll(Services.NftInventory.AwaitInit(), Services.NftInventory.Update()).TryExecute(); // after a failure, the last known items are shown
        ClearLists(); // the screen may have been reopened during the load, which completes for both at once
        Model.OrvaneName = Services.User.OrvaneName;
        Model.IsLoggedIn = PublisherAccounts.IsSignedIn;
        foreach (var item in Services.NftInventory.Items ?? []) Add(item, Services.User.Id ?? "", installWorkshop);
    }

    public static WorkshopState GetItemState(OrvaneItem item, bool installWorkshop) => item switch
    {
        { LockedByBlockchain: true } or { IsLocked: true } => WorkshopState.SetForSale,
        { Locked: true } => item.LockedReason == OrvaneItem.InstalledInClub ? WorkshopState.Installed : WorkshopState.Unknown,
        _ => installWorkshop ? WorkshopState.CanBeInstalled : WorkshopState.Unknown,
    };

    public override Task UpdateModel()
    {
        Model.Items = Model.CurrentTab == Tab.Sparks ? _listSparks : _listWorkshops;
        Model.SelectedItem ??= Model.Items.FirstOrDefault();
        if (Model.CurrentTab == Tab.Workshops)
            Model.CanManageWorkshops = !Model.InstallingWorkshop && Model.SelectedItem?.Workshop is { State: not (WorkshopState.SetForSale or WorkshopState.CanBeInstalled) };
        return Task.CompletedTask;
    }

    /// <returns>False for the one that is selected already.</returns>
    public bool SelectItem(NFTInventoryItemModel item)
    {
        if (Model.SelectedItem == item) return false;
        Model.SelectedItem = item;
        _screen?.StartRepaintAsync();
        return true;
    }

    public void SelectTab(Tab tab)
    {
        (Model.SelectedItem, Model.CurrentTab) = (null, tab);
        _screen?.StartRepaintAsync();
    }

    public void OnInstallWorkshop()
    {
        SelectedNftId = Model.SelectedItem?.NftId ?? "";
        NFTInventoryScreen.Close().Forget();
    }

    public void OnManageWorkshop() => ManageWorkshop().Forget();

    private static async Task ManageWorkshop()
    {
        if (!Services.Club.Exist)
        {
            await ClubScreen.OpenClub();
            return;
        }
        await NFTInventoryScreen.Close();
        Services.Navigator.GoToManageWorkshops();
    }

    private void ClearLists()
    {
        _listWorkshops.Clear();
        _listSparks.Clear();
    }

    /// <summary>Spark plugs of one kind are one entry.</summary>
    private void Add(OrvaneItem item, string ownerId, bool installWorkshop)
    {
        var (nftId, itemId) = (item.InventoryItemId ?? "", item.ItemId ?? "");
        if (WorkshopData.IsWorkshop(item)) _listWorkshops.Add(NFTInventoryItemModel.CreateWorkshop(nftId, itemId, ownerId, GetItemState(item, installWorkshop)));
        if (!SparkPlugData.IsSpark(item)) return;
        if (_listSparks.Find(plug => plug.ItemId == itemId) is { Spark: { } known }) known.Count++;
        else _listSparks.Add(NFTInventoryItemModel.CreateSpark(nftId, itemId, ownerId));
    }
}
