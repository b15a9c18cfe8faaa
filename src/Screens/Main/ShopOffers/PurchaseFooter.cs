using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The footer of a popup that sells something, 88 high: what the player has, and the button with the price.</summary>
public sealed class PurchaseFooter : UiComponent
{
    private const float ButtonWidth = 400, ButtonPadding = 24;

    private readonly UIPrice _have = new();
    private SceneObject _haveLine = null!;
    private readonly Label _buyText = new() { Role = Style.Action };
    private readonly UIDiscountPrice _price = new();
    private readonly Row _words = new() { Spacing = 24, Align = Align.Center };
    private readonly SceneObject _buyPreloader = new("waiting", active: false) { Place.At(150, 0, 120, 48, Align.MiddleRight), new LoadingIndicator() };

    public Button BuyButton { get; } = new() { Role = Style.Primary, RestsAtFirst = true };

    public SceneObject Build(RectTransform place)
    {
        _haveLine = new("have")
        {
            Place.At(0, 0, 250, 88, Align.MiddleLeft), new Column { Spacing = 4, Align = Align.MiddleLeft },
            new SceneObject("title") { new Label { Role = Style.Body, Color = Style.SecondText }, new Localized("lbl_you_have") },
            _have.Build(Place.Size(), Style.MediumAmount),
        };
        return new("foot")
        {
            place, this, _haveLine, _buyPreloader,
            new SceneObject("buy")
            {
                Place.At(10, 0, ButtonWidth, 88, Align.MiddleRight), BuyButton,
                new SceneObject("words") { Place.Middle(2 * ButtonWidth, 88), _words, new SceneObject("title") { _buyText, new Localized() }, _price.Build(Place.Size(), Style.Amount) },
            },
        };
    }

    public void Repaint(ShopItemModel model)
    {
        _price.Repaint(model);
        _buyText.Localize("lbl_buy_btn");
        // In the highest class, a price with a discount has ten digits: with a longer word than "Buy", its end would be outside the button.
        _words.Transform.LocalScale = new(MathF.Min(1, (ButtonWidth - 2 * ButtonPadding) / _words.ContentWidth));
        var currency = model.FiatLocalizedPrice == 0 ? model.Price.Item : null;
        _haveLine.SetActive(currency is not null);
        if (currency is not null) _have.DisplayAmount(currency, Services.User.Inventory?.GetAmount(currency) ?? 0);
        BuyButton.IsInteractable = model.FiatLocalizedPrice != 0 || _price.Price.IsAvailable;
    }

    /// <summary>Shows whether a purchase is running.</summary>
    public void ActivateBuyState(bool isActive)
    {
        _buyPreloader.SetActive(isActive);
        BuyButton.Object.SetActive(!isActive);
    }
}
