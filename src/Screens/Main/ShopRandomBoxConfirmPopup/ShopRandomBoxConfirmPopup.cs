using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells a box, and tells first what may be in it and how likely that is.</summary>
public sealed class ShopRandomBoxConfirmPopup : ScreenPresenter<ShopRandomBoxConfirmPopup, ShopItemModel, ShopRandomBoxConfirmPopupView, ShopConfirmPopupPresenter>
{
    public static void Show(ShopItemModel model, Action<ShopItemModel>? buyItemCallback)
    {
        GetPresenter().Setup(model, buyItemCallback);
        Open().Forget();
    }

    public override Task<bool> CanHide() => Task.FromResult(!View!.IsBuying);

    protected override void OnWake() => View!.Init(Presenter);

    protected override async Task AsyncActivate()
    {
        await Presenter.LoadContents();
        await RepaintAsyncTask();
    }

    [Address("Screens/ShopRandomBoxConfirmPopup")]
    private static SceneObject Template()
    {
        Label title = new(), draws = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.Center };
        Button close = new();
        RawImage image = new();
        ChanceRow row = new();
        PurchaseFoot foot = new();
        SceneObject waiting = new("waiting", active: false) { Place.Middle(120, 48), new Waiting() };
        SceneObject popular = new("popular", active: false) { Place.At(16, 16, 120, 36), new Badge { Color = Style.Text }, new Localized("lbl_shop_popular") };
        SceneObject wipe = new("wipe", active: false) { new Label { Role = Style.Body, Color = Style.Wait, Wraps = true }, new Localized("lbl_shop_test") };
        var rows = Place.Across(0, 0);
        return PopupFrame.Build(
            new("ShopBox")
            {
                new ShopRandomBoxConfirmPopup { Options = { OpenAsPopup = true } },
                new ShopRandomBoxConfirmPopupView
                {
                    TitleText = title, DrawText = draws, Image = image, ImagePreloader = waiting, FeaturedBadge = popular, WipeMessage = wipe, Row = row,
                    Foot = foot, CloseButton = close,
                },
            },
            1112,
            PopupFrame.Head(title, close),
            new SceneObject("contents")
            {
                Place.Size(height: 470),
                new SceneObject("field")
                {
                    Place.At(0, 0, 416, 470), new Panel { Role = Style.Field },
                    new SceneObject("picture") { Place.At(8, 60, 400, 300), image }, waiting, popular,
                    new SceneObject("draws") { Place.At(24, 376, 368, 76), draws, new Localized() },
                },
                Heading("inside", Place.At(456, 0, 300, 28), "lbl_shop_inside", Align.MiddleLeft), Heading("chance", Place.At(0, 0, 200, 28, Align.TopRight), "lbl_shop_chance", Align.MiddleRight),
                new SceneObject("list")
                {
                    Place.At(456, 44, 560, 426), new Mask { SoftEnd = 64 }, new ScrollView { Content = rows },
                    new SceneObject("rows") { rows, new Column { Stretches = true, Spacing = 8 }, new FitContent(), row.Build(Place.Size(0, 64)) },
                },
            },
            wipe, foot.Build(Place.Size(height: 88)));
    }

    private static SceneObject Heading(string name, RectTransform place, string key, Align align) =>
        new(name) { place, new Label { Role = Style.Caption, Color = Style.SecondText, Align = align }, new Localized(key) };
}
