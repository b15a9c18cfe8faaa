using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells tickets, gems and single things.</summary>
public sealed class ShopConfirmPopup : ScreenPresenter<ShopConfirmPopup, ShopItemModel, ShopConfirmPopupView, ShopConfirmPopupPresenter>
{
    public static void Show(ShopItemModel model, Action<ShopItemModel>? buyItemCallback)
    {
        GetPresenter().Setup(model, buyItemCallback);
        Open().Forget();
    }

    protected override void OnWake() => View!.Init(Presenter);

    protected override Task AsyncActivate() => RepaintAsyncTask();

    [Address("Screens/ShopConfirmPopup")]
    private static SceneObject Template()
    {
        Label title = new(), now = new() { Role = Style.Body, Color = Style.QuietText }, what = new() { Role = Style.CardName, Wraps = true };
        Button close = new();
        RawImage image = new();
        UIPrice amount = new();
        PurchaseFoot foot = new();
        SceneObject waiting = new("waiting", active: false) { Place.At(124, 100, 120, 48), new Waiting() };
        SceneObject popular = new("popular", active: false) { Place.At(16, 16, 120, 36), new Badge { Color = Style.Text }, new Localized("lbl_shop_popular") };
        SceneObject wipe = new("wipe", active: false) { new Label { Role = Style.Body, Color = Style.Wait, Wraps = true }, new Localized("lbl_shop_test") };
        return PopupFrame.Build(
            new("ShopConfirm")
            {
                new ShopConfirmPopup { Options = { OpenAsPopup = true } },
                new ShopConfirmPopupView
                {
                    TitleText = title, Image = image, ImagePreloader = waiting, ResourceCount = amount, NowText = now, WhatText = what,
                    FeaturedBadge = popular, WipeMessage = wipe, Foot = foot, CloseButton = close,
                },
            },
            PopupFrame.Head(title, close),
            new SceneObject("field")
            {
                Place.Size(height: 252), new Panel { Role = Style.Field },
                new SceneObject("picture") { Place.At(16, 0, 336, 252), image }, waiting, popular,
                new SceneObject("get") { Place.At(392, 46, 260, 28), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized("lbl_get_items") },
                amount.Build(Place.At(392, 78, 260, 88), Style.ResultTime),
                new SceneObject("what") { Place.At(392, 78, 264, 88), what, new Localized() },
                new SceneObject("now") { Place.At(392, 178, 260, 36), now, new Localized() },
            },
            wipe, foot.Build(Place.Size(height: 88)));
    }
}
