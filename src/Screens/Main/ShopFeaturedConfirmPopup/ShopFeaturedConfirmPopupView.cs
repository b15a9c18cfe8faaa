using QVX.Cloud.Shared.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ShopFeaturedConfirmPopupView : PurchaseView
{
    private readonly UIPool<UIPrice> _contents = new();

    [Authored] public required Label KindText { get; init; }
    [Authored] public required Label TitleText { get; init; }
    [Authored] public required Label SubtitleText { get; init; }
    [Authored] public required Gradient ColorImage { get; init; }

    /// <summary>One thing that is in it.</summary>
    [Authored] public required UIPrice Content { get; init; }

    public override void Repaint(ShopItemModel model)
    {
        base.Repaint(model);
        var color = OfferLook.ColorOf(model);
        KindText.Localize(OfferLook.KindOf(model));
        KindText.OwnColor = Color.Lerp(color, Color.White, .45f);
        ColorImage.Stops = OfferLook.Fill(color);
        TitleText.Localize(model.Title);
        SubtitleText.Localize((model.CustomData as FeaturedShopItemCustomData)?.ContentDescription ?? model.Description);
        _contents.Rebuild(
            Get<ShopFeaturedConfirmPopup>()!.Presenter.Contents.Where(static content => content.Item is not null), Content,
            static (line, content, _) => line.DisplayAmount(content.Item, content.Amount));
    }

    protected override void Close() => ShopFeaturedConfirmPopup.Close().Forget();
}
