using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ShopConfirmPopupView : PurchaseView
{
    [Authored] public required Label TitleText { get; init; }
    [Authored] public required UIPrice ResourceCount { get; init; }

    /// <summary>How much of it one has already.</summary>
    [Authored] public required Label NowText { get; init; }

    /// <summary>The name of a thing that is not counted.</summary>
    [Authored] public required Label WhatText { get; init; }
    [Authored] public required SceneObject FeaturedBadge { get; init; }
    [Authored] public required SceneObject WipeMessage { get; init; }

    protected override bool StaysUntilBought => false;

    public override void Repaint(ShopItemModel model)
    {
        base.Repaint(model);
        TitleText.Localize(model.Description);
        if (model.CustomData is not null) FeaturedBadge.SetActive(model.CustomData.IsFeatured);
        var item = model.CountItem;
        ResourceCount.Object.SetActive(item is not null);
        NowText.Object.SetActive(item is not null);
        WhatText.Localize(item is null ? model.Title : "");
        ResourceCount.DisplayAmount(item, model.Count);
        if (item is not null) NowText.Localize("lbl_shop_have_now", Amounts.Write(Services.Player.Inventory?.GetAmount(item) ?? 0));
        WipeMessage.SetActive(Services.Player.Context?.GameBalance.DailyDeals is { IsShowWipeMessage: true });
    }

    protected override void Close() => ShopConfirmPopup.Close().Forget();
}
