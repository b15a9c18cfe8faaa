using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Workshop;
using Vantra;

namespace QVX.UI;

// The workshops in the club, which only its leader installs.
public sealed partial class ClubScreenPresenter
{
    private readonly Fetched<Dictionary<string, PlayerCacheableData>> _installers = new();
    private Task _installing = Task.CompletedTask;
    private bool _isChangingWorkshops;

    /// <summary>Called when an empty place was pressed. Ignores further presses until the first one has had its effect.</summary>
    public void OnSelectWorkshop()
    {
        if (_installing.IsCompleted) (_installing = InstallWorkshop()).Forget();
    }

    public void OnLockedWorkshop() => InfoPopup.Open("lbl_more_slots");
    public void OnUpdateWorkshops() => LoadTab();
    public void OnWorkshopsInfoButton() => InfoListPopup.Open("lbl_nft_workshops", ["lbl_nftworkshop_pros", "lbl_nftworkshops_time"]).Forget();

    public void OnUninstallWorkshop(ClubNftWorkshop place)
    {
        if (!_isChangingWorkshops && place is { IsManager: true, Workshop: { } workshop })
            ConfirmPopup.Open("lbl_workshop_uninstal", "lbl_uninstallshop_btn", () => OnConfirmUninstall(workshop).Forget(), isCostly: true, cancelButtonKey: "lbl_cancel_btn");
    }

    private void UpdateWorkshopModel()
    {
        var (model, loaded) = (Model.ClubWorkshopsModel, Services.Club.ClubWorkshopService.NftSlots);
        NftWorkshopSlot[] slots = [.. (loaded ?? []).OrderBy(slot => slot.IsEmpty)];
        (model.UsedSlots, model.CountSlots, model.IsBusy) = (slots.Count(slot => !slot.IsEmpty), slots.Length, _isChangingWorkshops);
        model.IsLoading = loaded is null;
        model.Items = loaded is null ? [] :
        [
            .. slots.Take(ClubData.MaxWorkshopSlots).Select(Show),
            .. Enumerable.Repeat(new ClubNftWorkshop(ClubNftWorkshop.StateSlot.Locked), Math.Max(0, ClubData.MaxWorkshopSlots - slots.Length)),
        ];
    }

    private ClubNftWorkshop Show(NftWorkshopSlot slot)
    {
        if (slot.IsEmpty) return new(ClubNftWorkshop.StateSlot.Empty, slot);
        var isOwn = slot.InstallerId == Services.User.GameContext?.PlayerId;
        var origin = isOwn ? "lbl_club_from_you".Localize()
            : _installers.Value?.GetValueOrDefault(slot.InstallerId ?? "")?.Name is { Length: > 0 } name ? "lbl_club_from".Localize(name) : "";
        return new(ClubNftWorkshop.StateSlot.Workshop, slot, CollectibleWorkshop.Of(slot), origin, isOwn || ClubMembership.IsOwner);
    }

    private void LoadWorkshops() => _installers.Fetch(static async () =>
    {
        await Services.Club.UpdateCurrentClubWorkshop();
        return await Services.PlayersData.GetPlayersData([.. (Services.Club.ClubWorkshopService.NftSlots ?? []).Select(slot => slot.InstallerId ?? "")]);
    }).Forget();

    private async Task InstallWorkshop()
    {
        if (_isChangingWorkshops) return;
        if (!ClubMembership.IsOwner)
        {
            await MsgPopup.OpenMsg(TypeMsg.NftWorkshopInstall);
            return;
        }
        await Services.NftInventory.Update().TryExecute();
        if (Screens.CurrentScreen is not ClubScreen) return; // the player has gone on
        if (!NFTInventoryScreenPresenter.HasWorkshopForClub)
        {
            ConfirmPopup.Open(Services.NftInventory.HasWorkshops ? "lbl_club_nomore_workshops" : "msg_workshop_buy", "lbl_menu_shop", static () => ShopScreen.OpenFor("club").Forget());
            return;
        }
        var chosen = await NFTInventoryScreen.SelectWorkshop();
        if (Services.NftInventory.GetItem(chosen) is not { } item) return;
        await Change(async () =>
            await Services.Club.ClubWorkshopService.InstallNftWorkshop(item.InventoryItemId!, item.ItemId!) == NftWorkshopInstallResult.Installed,
                "lbl_club_install_error");
    }

    private Task OnConfirmUninstall(CollectibleWorkshop workshop) => Change(async () =>
        await Services.Club.ClubWorkshopService.EraseNftWorkshop(workshop.NftId, workshop.ItemId) == NftWorkshopEraseResult.Erased, "lbl_club_takeout_error");

    private async Task Change(Func<Task<bool>> change, string errorKey)
    {
        _isChangingWorkshops = true;
        Screens.ReportChange();
        var changed = await change().TryExecute();
        _isChangingWorkshops = false;
        LoadTab(); // shows the result also if only the response was lost
        if (!changed.Result && !changed.Exception.IsReported()) InfoPopup.Open(errorKey);
    }
}
