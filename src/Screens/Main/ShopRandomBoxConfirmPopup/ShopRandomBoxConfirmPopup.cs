using QVX.Cloud.Shared.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells a box, and first shows what it may contain, with the chances.</summary>
public sealed class ShopRandomBoxConfirmPopup : PurchasePopup<ShopRandomBoxConfirmPopup, ShopRandomBoxConfirmPopupView>
{
    [Address("Screens/ShopRandomBoxConfirmPopup")]
    private static SceneObject Template() => new ShopRandomBoxConfirmPopup { Options = { OpenAsPopup = true } }.Build(new ShopRandomBoxConfirmPopupView());
}

public sealed class ShopRandomBoxConfirmPopupView : PurchaseView
{
    private readonly UIPool<ChanceRow> _rows = new();
    private readonly Label _titleText = new();

    /// <summary>Includes the number of items that are drawn if it is more than one.</summary>
    private readonly Label _insideText = new() { Role = Style.Caption, Color = Style.SecondText, Align = Align.MiddleLeft };

    /// <summary>Says how many items of the list the player gets.</summary>
    private readonly Label _drawText = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.Center };
    private readonly SceneObject _featuredBadge = BuildPopularBadge(), _wipeMessage = BuildWipeMessage();

    protected override SceneObject Build()
    {
        return PopupFrame.Build(
            new("ShopBox") { this }, 1112,
            PopupFrame.Head(_titleText, CloseButton),
            new SceneObject("contents")
            {
                Place.Size(height: 470),
                new SceneObject("field")
                {
                    Place.At(0, 0, 416, 470), new Panel { Role = Style.Field },
                    new SceneObject("picture") { Place.At(8, 60, 400, 300), Image }, new SceneObject("loading") { Place.Middle(120, 48), ImagePreloader }, _featuredBadge,
                    new SceneObject("draws") { Place.At(24, 376, 368, 76), _drawText, new Localized() },
                },
                new SceneObject("inside") { Place.At(456, 0, 300, 28), _insideText },
                new SceneObject("chance") { Place.At(0, 0, 200, 28, Align.TopRight), new Label { Role = Style.Caption, Color = Style.SecondText, Align = Align.MiddleRight }, new Localized("lbl_shop_chance") },
                ScrollList.Build("list", Place.At(456, 44, 560, 426), new Mask { FadeLength = 64 }, new Column { Stretches = true, Spacing = 8 },
                    _rows.First(static () => new ChanceRow().Build(Place.Size(0, 64)))),
            },
            _wipeMessage, Foot.Build(Place.Size(height: 88)));
    }

    public override void Repaint(ShopItemModel model)
    {
        base.Repaint(model);
        _titleText.Localize(model.Description);
        _insideText.Text = "lbl_shop_inside".Localize() + (Presenter.DrawCount > 1 ? $" (x{Presenter.DrawCount})" : "");
        _drawText.Localize(Presenter.DrawCount == 1 ? "lbl_shop_one_of" : model.ContentDescription);
        if (model.CustomData is not null) _featuredBadge.SetActive(model.CustomData.IsFeatured);
        _wipeMessage.SetActive(Services.User.GameContext?.GameBalance.DailyDeals is { IsShowWipeMessage: true });
        _rows.Rebuild(Presenter.Contents, static (row, content, _) => row.Repaint(content));
    }

    protected override void Close() => ShopRandomBoxConfirmPopup.Close().Forget();
}
