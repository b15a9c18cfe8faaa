using QVX.Cloud.Shared.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A large card for a featured offer, 775×428, in the offer's own colour.</summary>
public sealed class FeaturedShopItemView : ShopItemView
{
    private readonly SceneObject _once = new("once") { new Label { Role = Style.Body, Color = Style.SecondText }, new Localized("lbl_shop_once") };
    private readonly Gradient _colorImage = new() { Radius = 12 };

    public Label Kind { get; } = new() { Role = Style.PanelCaption };
    public Label DescriptionText { get; } = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft };

    public new SceneObject Build(RectTransform place)
    {
        (TitleText, Image, Price, ResourceCount) = (new() { Role = OfferLook.Title, Wraps = true, Align = Align.TopLeft }, new(), new(), new());
        (BuyButton, InfoButton, BadgeSoldOut) = (new(), new() { Role = Style.Tool, Icon = Icon.Info }, new() { Role = Style.MediumAction, Align = Align.Center });
        BadgePopular = new("popular", active: false) { Place.At(562, 28, 112, 40), new Badge { Color = Style.Text }, new Localized("lbl_shop_popular") };
        ImagePreloader = new("loading", active: false) { Place.At(507, 197, 120, 48), new LoadingIndicator() };
        return new("offer")
        {
            place, this, new Panel(), new SceneObject("colour") { _colorImage },
            new SceneObject("picture") { Place.At(367, 71, 400, 300), Image }, ImagePreloader,
            new SceneObject("words")
            {
                Place.At(36, 32, 336, 270), new Column { Stretches = true, Spacing = 4 },
                new SceneObject("kind") { Kind, new Localized() }, new SceneObject("title") { TitleText, new Localized() },
                new SceneObject("text") { DescriptionText, new Localized() }, _once,
            },
            BadgePopular, Price.BuildTag(Place.At(582, 28, 92, 40)),
            new SceneObject("info") { Place.At(695, 20, 60, 60), InfoButton },
            ResourceCount.Build(Place.At(0, 0, 0, 0)),
            new SceneObject("buy") { Place.At(46, 316, 290, 80), BuyButton, Price.Build(Place.Fill()), new SceneObject("sold out") { BadgeSoldOut, new Localized("lbl_shop_sold_out") } },
        };
    }

    public override void Repaint(ShopItemModel model, TabType tabType)
    {
        if (!SetModel(model)) return;
        TitleText.Localize(model.Title);
        DescriptionText.Localize(model.ContentDescription ?? model.Description);
        Kind.Localize(OfferLook.KindOf(model));
        _once.SetActive(model.CustomData is { PurchaseLimitCount: 1 });

        var color = OfferLook.ColorOf(model);
        Kind.OwnColor = Color.Lerp(color, Color.White, .45f);
        _colorImage.Stops = OfferLook.Fill(color);
        Image.Color = Color.White.WithAlpha(model.IsSoldOut ? .35f : 1);
        TitleText.OwnColor = model.IsSoldOut ? Style.QuietText : Style.Text;

        Price.Repaint(model);
        Price.Object.SetActive(!model.IsSoldOut);
        BadgeSoldOut.Object.SetActive(model.IsSoldOut);
        BadgePopular.SetActive(model.CustomData is { IsFeatured: true } && Price.DiscountBlock is { ActiveSelf: false });
        BuyButton.IsInteractable = !model.IsSoldOut && (model.FiatLocalizedPrice != 0 || Price.Price.IsAvailable);
        ResourceCount.Object.SetActive(false); // a bundle is described in words
    }
}
