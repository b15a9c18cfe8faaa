using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells an offer of the evening, in its own colour.</summary>
public sealed class ShopFeaturedConfirmPopup : ScreenPresenter<ShopFeaturedConfirmPopup, ShopItemModel, ShopFeaturedConfirmPopupView, ShopConfirmPopupPresenter>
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

    [Address("Screens/ShopFeaturedConfirmPopup")]
    private static SceneObject Template()
    {
        Label kind = new() { Role = Style.PanelCaption }, title = new() { Role = new(60, 850, 75), Wraps = true, Align = Align.TopLeft };
        Label text = new() { Role = Style.PopupBody, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft };
        Button close = new() { Role = Style.Tool, Icon = Icon.Cross };
        RawImage image = new();
        Gradient color = new() { Radius = 16 };
        UIPrice content = new();
        PurchaseFoot foot = new();
        SceneObject waiting = new("waiting", active: false) { Place.At(680, 220, 120, 48), new Waiting() };
        SceneObject root = new("ShopFeatured")
        {
            new ShopFeaturedConfirmPopup { Options = { OpenAsPopup = true } },
            new ShopFeaturedConfirmPopupView
            {
                KindText = kind, TitleText = title, SubtitleText = text, ColorImage = color, Content = content, Image = image, ImagePreloader = waiting,
                Foot = foot, CloseButton = close,
            },
        };
        root.AddBlurredGround();
        root.Add(new SceneObject("box")
        {
            Place.Middle(1000, 628), new Panel { Role = Style.Popup }, new UiGroup { FadesAsOne = true },
            new SceneObject("head")
            {
                Place.Across(0, 466), color,
                new SceneObject("picture") { Place.At(440, 20, 596, 447), image }, waiting,
                new SceneObject("words")
                {
                    Place.At(48, 48, 430, 270), new Column { Stretches = true, Spacing = 6 },
                    new SceneObject("kind") { kind, new Localized() }, new SceneObject("title") { title, new Localized() }, new SceneObject("text") { text, new Localized() },
                },
                new SceneObject("contents") { Place.At(48, 328, 430, 120), new Column { Spacing = 8, Align = Align.BottomLeft }, content.Build(Place.Size(300, 52), Style.Figure) },
                new SceneObject("close") { Place.At(48, 44, 64, 64, Align.TopRight), close },
            },
            foot.Build(Place.Across(500, 88, 48, 38)),
        });
        return Motion.Popup(root);
    }
}
