using QVX.Cloud.Shared.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ShopRandomBoxConfirmPopupView : PurchaseView
{
    private readonly UIPool<ChanceRow> _rows = new();

    [Authored] public required Label TitleText { get; init; }

    /// <summary>How much of the list comes out.</summary>
    [Authored] public required Label DrawText { get; init; }
    [Authored] public required SceneObject FeaturedBadge { get; init; }
    [Authored] public required SceneObject WipeMessage { get; init; }
    [Authored] public required ChanceRow Row { get; init; }

    public override void Repaint(ShopItemModel model)
    {
        base.Repaint(model);
        var presenter = Get<ShopRandomBoxConfirmPopup>()!.Presenter;
        TitleText.Localize(model.Description);
        DrawText.Localize(presenter.Draws == 1 ? "lbl_shop_one_of" : (model.CustomData as FeaturedShopItemCustomData)?.ContentDescription);
        if (model.CustomData is not null) FeaturedBadge.SetActive(model.CustomData.IsFeatured);
        WipeMessage.SetActive(Services.Player.Context?.GameBalance.DailyDeals is { IsShowWipeMessage: true });
        _rows.Rebuild(presenter.Contents, Row, static (row, content, _) => row.Repaint(content));
    }

    protected override void Close() => ShopRandomBoxConfirmPopup.Close().Forget();
}
