using Server.Data.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells tickets, gems and single items.</summary>
public sealed class ShopConfirmPopup : PurchasePopup<ShopConfirmPopup, ShopConfirmPopupView>
{
    protected override bool ListsContents => false;

    [Address("Screens/ShopConfirmPopup")]
    private static SceneObject Template() => new ShopConfirmPopup { Options = { OpenAsPopup = true } }.Build(new ShopConfirmPopupView());
}

/// <summary>Holds a copy of the offer that is shown; serves all popups that sell.</summary>
public sealed class ShopConfirmPopupPresenter : Presenter<ShopItemModel>
{
    private Func<ShopItemModel, Task<IssuedInventory?>>? _buyItemCallback;

    /// <summary>The contents, the most likely first; empty until the shop has answered.</summary>
    internal IReadOnlyList<ShopContent> Contents { get; private set; } = [];

    /// <summary>How many of the contents are drawn; 0 if the player gets all of them.</summary>
    public int DrawCount { get; private set; }

    public void Setup(ShopItemModel itemModel, Func<ShopItemModel, Task<IssuedInventory?>>? buyItemCallback)
    {
        _buyItemCallback = buyItemCallback;
        Model.CopyFrom(itemModel);
        (Contents, DrawCount) = ([], 0);
    }

    public override Task UpdateModel() => Task.CompletedTask;

    /// <summary>Passes on a copy, because the popup may show another offer before the purchase has ended.</summary>
    public Task<IssuedInventory?> OnBuyButtonClick(ShopItemModel item)
    {
        var chosen = new ShopItemModel();
        chosen.CopyFrom(item);
        return _buyItemCallback?.Invoke(chosen) ?? Task.FromResult<IssuedInventory?>(null);
    }

    /// <summary>Loads the contents of the offer. It can be bought even if that fails.</summary>
    public async Task LoadContents()
    {
        var id = Model.Id;
        if (Services.User.GameContext is null || id is null) return;
        try
        {
            var bundle = await Services.ShopService.GetShopBundleById(id);
            var tables = bundle is { IsValid: true, DropTables: { Count: > 0 } boxes } ? await Services.ShopService.GetShopDropTables(boxes) : [];
            if (id != Model.Id) return; // another offer is shown by now
            Contents = tables is [] ? ShopContent.Of(bundle) : [.. tables.SelectMany(ShopContent.Of).OrderByDescending(static content => content.Chance)];
            DrawCount = tables.Sum(static table => table.DropTable?.Count ?? 0);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}

public sealed class ShopConfirmPopupView : PurchaseView
{
    private readonly Label _titleText = new();
    private readonly UIPrice _resourceCount = new();

    /// <summary>How many the player already has.</summary>
    private readonly Label _nowText = new() { Role = Style.Body, Color = Style.QuietText };

    /// <summary>The name and the use of an item that has no amount.</summary>
    private readonly Label _whatText = new() { Role = Style.CardName, Fit = TextFit.Shrink }, _useText = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true };
    private readonly SceneObject _featuredBadge = BuildPopularBadge(), _wipeMessage = BuildWipeMessage();
    private readonly SceneObject _countCaption = BuildCaption(Place.At(392, 46, 260, 28)), _thingCaption = BuildCaption(Place.Size(height: 28));

    protected override bool StaysUntilBought => false;

    protected override SceneObject Build() => PopupFrame.Build(
        new("ShopConfirm") { this },
        PopupFrame.Head(_titleText, CloseButton),
        new SceneObject("field")
        {
            Place.Size(height: 252), new Panel { Role = Style.Field },
            new SceneObject("picture") { Place.At(16, 0, 336, 252), Image }, new SceneObject("loading") { Place.At(124, 100, 120, 48), ImagePreloader }, _featuredBadge,
            _countCaption,
            _resourceCount.Build(Place.At(392, 78, 260, 88), Style.ResultTime),
            new SceneObject("thing")
            {
                Place.At(392, 0, 264, 252), new Column { Stretches = true, Spacing = 4, Align = Align.MiddleLeft }, _thingCaption,
                new SceneObject("what") { Place.Size(height: 40), _whatText, new Localized() }, new SceneObject("use") { _useText, new Localized() },
            },
            new SceneObject("now") { Place.At(392, 178, 260, 36), _nowText, new Localized() },
        },
        _wipeMessage, Foot.Build(Place.Size(height: 88)));

    public override void Repaint(ShopItemModel model)
    {
        base.Repaint(model);
        _titleText.Localize(model.Description);
        if (model.CustomData is not null) _featuredBadge.SetActive(model.CustomData.IsFeatured);
        var item = model.CountItem;
        _countCaption.SetActive(item is not null);
        _thingCaption.SetActive(item is null);
        _resourceCount.Object.SetActive(item is not null);
        _nowText.Object.SetActive(item is not null);
        _whatText.Localize(item is null ? model.Title : "");
        _useText.Localize(item is null ? model.ContentDescription : "");
        _resourceCount.DisplayAmount(item, model.Count);
        if (item is not null) _nowText.Localize("lbl_shop_have_now", Amounts.Format(Services.User.Inventory?.GetAmount(item) ?? 0));
        _wipeMessage.SetActive(Services.User.GameContext?.GameBalance.DailyDeals is { IsShowWipeMessage: true });
    }

    protected override void Close() => ShopConfirmPopup.Close().Forget();

    private static SceneObject BuildCaption(RectTransform place) =>
        new("get") { place, new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized("lbl_get_items") };
}
