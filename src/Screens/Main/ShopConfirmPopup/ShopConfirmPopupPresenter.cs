using QVX.Cloud.Shared.Logger;
using Vantra;

namespace QVX.UI;

/// <summary>Keeps a copy of the offer that is looked at, for each of the popups that sell.</summary>
public sealed class ShopConfirmPopupPresenter : Presenter<ShopItemModel>
{
    private Action<ShopItemModel>? _buyItemCallback;

    /// <summary>What is inside, the likeliest first; empty until the shop has told.</summary>
    internal IReadOnlyList<ShopContent> Contents { get; private set; } = [];

    /// <summary>How many of them are drawn; 0 where one gets all.</summary>
    public int Draws { get; private set; }

    public void Setup(ShopItemModel itemModel, Action<ShopItemModel>? buyItemCallback)
    {
        _buyItemCallback = buyItemCallback;
        Model.CopyFrom(itemModel);
        (Contents, Draws) = ([], 0);
    }

    public override Task UpdateModel() => Task.CompletedTask;

    public void OnBuyButtonClick(ShopItemModel item) => _buyItemCallback?.Invoke(item);

    /// <summary>Asks what is inside. Without an answer the offer can still be bought.</summary>
    public async Task LoadContents()
    {
        var id = Model.Id;
        if (Services.User.GameContext is null || id is null) return;
        try
        {
            var bundle = await Services.ShopService.GetShopBundleById(id);
            var tables = bundle is { IsValid: true, DropTables: { Count: > 0 } boxes } ? await Services.ShopService.GetShopDropTables(boxes) : [];
            if (id != Model.Id) return; // the player looks at another one
            Contents = tables is [] ? ShopContent.Of(bundle) : [.. tables.SelectMany(ShopContent.Of).OrderByDescending(static content => content.Chance)];
            Draws = tables.Sum(static table => table.DropTable?.Count ?? 0);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}
