using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The foot of a popup that sells, 88 high: what the player has, and the button with the price.</summary>
public sealed class PurchaseFoot : UiComponent
{
    [Authored] public UIPrice Have { get; private set; } = null!;
    [Authored] public SceneObject HaveLine { get; private set; } = null!;
    [Authored] public Button BuyButton { get; private set; } = null!;
    [Authored] public UIDiscountPrice Price { get; private set; } = null!;
    [Authored] public SceneObject BuyPreloader { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Have, BuyButton, Price) = (new(), new() { Role = Style.Primary }, new());
        HaveLine = new("have")
        {
            Place.At(0, 0, 380, 88, Align.MiddleLeft), new Row { Spacing = 20, Align = Align.MiddleLeft },
            new SceneObject("title") { new Label { Role = Style.Body, Color = Style.SecondText }, new Localized("lbl_you_have") },
            Have.Build(Place.Size(), Style.MediumAmount),
        };
        BuyPreloader = new("waiting", active: false) { Place.At(150, 0, 120, 48, Align.MiddleRight), new Waiting() };
        return new("foot")
        {
            place, this, HaveLine, BuyPreloader,
            new SceneObject("buy")
            {
                Place.At(10, 0, 400, 88, Align.MiddleRight), BuyButton,
                new SceneObject("words")
                {
                    new Row { Spacing = 24, Align = Align.Center },
                    new SceneObject("title") { new Label { Role = Style.Action }, new Localized("lbl_buy_btn") }, Price.Build(Place.Size(), Style.Amount),
                },
            },
        };
    }

    public void Repaint(ShopItemModel model)
    {
        Price.Repaint(model);
        var currency = model.FiatLocalizedPrice == 0 ? model.Price.Item : null;
        HaveLine.SetActive(currency is not null);
        if (currency is not null) Have.DisplayAmount(currency, Services.Player.Inventory?.GetAmount(currency) ?? 0);
        BuyButton.IsInteractable = model.FiatLocalizedPrice != 0 || Price.Price.IsAvailable;
    }

    /// <summary>The purchase runs.</summary>
    public void ActivateBuyState(bool isActive)
    {
        BuyPreloader.SetActive(isActive);
        BuyButton.Object.SetActive(!isActive);
    }
}
