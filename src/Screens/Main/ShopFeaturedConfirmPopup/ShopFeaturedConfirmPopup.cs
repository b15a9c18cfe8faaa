using QVX.Cloud.Shared.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells a featured offer, in its own colour.</summary>
public sealed class ShopFeaturedConfirmPopup : PurchasePopup<ShopFeaturedConfirmPopup, ShopFeaturedConfirmPopupView>
{
    [Address("Screens/ShopFeaturedConfirmPopup")]
    private static SceneObject Template() => new ShopFeaturedConfirmPopup { Options = { OpenAsPopup = true } }.Build(new ShopFeaturedConfirmPopupView());
}

public sealed class ShopFeaturedConfirmPopupView : PurchaseView
{
    private readonly Label _kindText = new() { Role = Style.PanelCaption }, _titleText = new() { Role = new(60, 850, 75), Wraps = true, Align = Align.TopLeft };
    private readonly Label _subtitleText = new() { Role = Style.PopupBody, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft };
    private readonly Gradient _colorImage = new() { Radius = 16 };

    /// <summary>The contents of the offer.</summary>
    private readonly UIPool<UIPrice> _contents = new();

    protected override SceneObject Build()
    {
        (CloseButton.Role, CloseButton.Icon) = (Style.Tool, Icon.Cross);
        var root = new SceneObject("ShopFeatured") { this };
        root.AddBlurredBackground();
        root.Add(new SceneObject("box")
        {
            Place.Middle(1000, 628), new Panel { Role = Style.Popup }, new UiGroup { FadesAsOne = true },
            new SceneObject("head")
            {
                Place.Across(0, 466), _colorImage,
                new SceneObject("picture") { Place.At(440, 20, 596, 447), Image }, new SceneObject("loading") { Place.At(680, 220, 120, 48), ImagePreloader },
                new SceneObject("words")
                {
                    Place.At(48, 48, 430, 270), new Column { Stretches = true, Spacing = 6 },
                    new SceneObject("kind") { _kindText, new Localized() }, new SceneObject("title") { _titleText, new Localized() }, new SceneObject("text") { _subtitleText, new Localized() },
                },
                new SceneObject("contents")
                {
                    Place.At(48, 328, 430, 120), new Column { Spacing = 8, Align = Align.BottomLeft }, _contents.First(static () => new UIPrice().Build(Place.Size(300, 52), Style.Figure)),
                },
                new SceneObject("close") { Place.At(48, 44, 64, 64, Align.TopRight), CloseButton },
            },
            Foot.Build(Place.Across(500, 88, 48, 38)),
        });
        return Motion.Popup(root);
    }

    public override void Repaint(ShopItemModel model)
    {
        base.Repaint(model);
        var color = OfferLook.ColorOf(model);
        _kindText.Localize(OfferLook.KindOf(model));
        _kindText.OwnColor = Color.Lerp(color, Color.White, .45f);
        _colorImage.Stops = OfferLook.Fill(color);
        _titleText.Localize(model.Title);
        _subtitleText.Localize(model.ContentDescription ?? model.Description);
        _contents.Rebuild(
            Presenter.Contents.Where(static content => content.Item is not null),
            static (line, content, _) => line.DisplayAmount(content.Item, content.Amount));
    }

    protected override void Close() => ShopFeaturedConfirmPopup.Close().Forget();
}
