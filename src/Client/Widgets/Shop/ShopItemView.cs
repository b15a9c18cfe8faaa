using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// An offer on a 511×384 card: picture, name, amount, and its price on the buy button:
/// <code>ShopItemView card = new(); … card.Build(Place.Size(511, 384)) … card.Setup(presenter); card.Repaint(model, tab);</code>
/// </summary>
public class ShopItemView : UiComponent
{
    private string? _picture;

    public Label TitleText { get; protected set; } = null!;
    public RawImage Image { get; protected set; } = null!;
    public SceneObject ImagePreloader { get; protected set; } = null!;
    public UIDiscountPrice Price { get; protected set; } = null!;
    public UIPrice ResourceCount { get; protected set; } = null!;
    public SceneObject BadgePopular { get; protected set; } = null!;

    /// <summary>Shown instead of the price.</summary>
    public Label BadgeSoldOut { get; protected set; } = null!;
    public Button BuyButton { get; protected set; } = null!;
    public Button InfoButton { get; protected set; } = null!;

    /// <summary>The offer that was shown last.</summary>
    public ShopItemModel? ItemModel { get; private set; }

    public SceneObject Build(RectTransform place)
    {
        TitleText = new() { Role = Style.TileTitle, Fit = TextFit.Shrink };
        Image = new();
        Price = new();
        ResourceCount = new();
        BuyButton = new();
        InfoButton = new() { Role = Style.Tool, Icon = Icon.Info };
        BadgeSoldOut = new() { Role = Style.MediumAction, Align = Align.Center };
        BadgePopular = new("popular", active: false) { Place.At(24, 22, 120, 36), new Badge { Color = Style.Text }, new Localized("lbl_shop_popular") };
        ImagePreloader = new("loading", active: false) { Place.At(196, 100, 120, 48), new LoadingIndicator() };
        return new("offer")
        {
            place, this, new Panel(),
            new SceneObject("picture") { Place.At(88, 2, 336, 252), Image }, ImagePreloader,
            BadgePopular, Price.BuildTag(Place.At(24, 22, 92, 36)),
            new SceneObject("info") { Place.At(439, 16, 56, 56), InfoButton },
            new SceneObject("title") { Place.At(28, 244, 330, 48), TitleText },
            ResourceCount.Build(Place.At(28, 240, 150, 52, Align.TopRight), Style.Figure, Align.MiddleRight),
            new SceneObject("buy") { Place.At(36, 300, 439, 72), BuyButton, Price.Build(Place.Fill()), new SceneObject("sold out") { BadgeSoldOut, new Localized() } },
        };
    }

    /// <summary>Connects the buttons. Call it once, after building the card.</summary>
    public void Setup(IShopOfferHandler presenter)
    {
        BuyButton.SetAction(() => presenter.OnShopItemClicked(ItemModel!));
        InfoButton.SetAction(() => presenter.OnInfoShopItemClicked(ItemModel!));
    }

    public virtual void Repaint(ShopItemModel model, TabType tabType)
    {
        if (!SetModel(model)) return;

        var isBought = tabType == TabType.DailyDeals && model.IsPurchased;
        var isGone = isBought || model.IsSoldOut;
        TitleText.Text = (model.Description ?? "").Localize();
        Image.Color = Color.White.WithAlpha(isGone ? .35f : 1);

        Price.Repaint(model);
        Price.Object.SetActive(!isGone);
        BadgeSoldOut.Object.SetActive(isGone);
        BadgeSoldOut.Localize(isBought ? "lbl_shop_bought" : "lbl_shop_sold_out");
        BadgePopular.SetActive(model.CustomData is { IsFeatured: true } && Price.DiscountBlock is { ActiveSelf: false });
        BuyButton.IsInteractable = !isGone && (model.FiatLocalizedPrice != 0 || Price.Price.IsAvailable);

        ResourceCount.Object.SetActive(model.CountItem is not null && model.Count > 0);
        ResourceCount.DisplayAmount(model.CountItem, model.Count);
    }

    /// <returns>Whether the offer is shown; it is hidden once its purchase limit is reached.</returns>
    protected bool SetModel(ShopItemModel model)
    {
        ItemModel = model;
        Object.SetActive(!model.IsPurchaseLimitReached);
        if (model.IsPurchaseLimitReached) return false;
        if (_picture != model.ImageUrl) LoadPicture(_picture = model.ImageUrl ?? "").Forget();
        return true;
    }

    /// <summary>Loads the picture from a URL or from the game's content.</summary>
    private async Task LoadPicture(string address)
    {
        (Image.Texture, Image.Sprite) = (null, null); // otherwise the last offer's picture would stay if this one fails to load
        if (address.StartsWith("http", StringComparison.Ordinal))
        {
            await Image.LoadFromRemote(address, ImagePreloader);
            return;
        }
        // The last offer's picture may still be loading.
        ImagePreloader.SetActive(false);
        Image.Object.SetActive(true);
        await (address.Length > 0 ? Image.LoadFromResources(address) : Image.LoadFromAssetRef(null));
    }
}
