using Balance.Assets;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A currency icon and an amount, which is red while the player cannot afford it:
/// <code>UIPrice price = new(); … price.Build(Place.At(28, 650, 380, 56)) … price.Display(offer.Cost);</code>
/// </summary>
public sealed class UIPrice : UiComponent
{
    private Item? _item;
    private decimal _price;

    public Image? CurrencyIcon { get; private set; }
    public Label PriceText { get; private set; } = null!;

    /// <summary>Null uses the text colour of the surrounding button.</summary>
    public Color? ColorAvailable { get; set; }
    public Color ColorUnavailable { get; set; } = Style.BadText;

    /// <summary>Whether to strike the text through, for the price before a discount.</summary>
    public bool IsStruckOut { get; set; }

    /// <summary>Opens an explanation of the currency.</summary>
    public Button? InventoryButton { get; set; }

    /// <summary>Whether the player can afford the price.</summary>
    public bool IsAvailable => _item is null || (Services.User.Inventory?.GetAmount(_item) ?? 0) >= _price;

    /// <param name="role">Text style of the amount, which also sets the icon's size.</param>
    public SceneObject Build(RectTransform place, TextStyle? role = null, Align align = Align.MiddleLeft)
    {
        role ??= Style.Amount;
        var size = MathF.Round(role.Size * 1.1f);
        (CurrencyIcon, PriceText) = (new(), new() { Role = role });
        return new("price")
        {
            place, this, new Row { Spacing = MathF.Round(role.Size * .25f), Align = align },
            new SceneObject("coin") { Place.Size(size, size), new SceneObject("icon") { CurrencyIcon } },
            new SceneObject("amount") { PriceText },
        };
    }

    /// <summary>Shows a price. No price and a price of 0 have their own texts.</summary>
    public void Display(ItemAmount price)
    {
        if (price.Equals(ItemAmount.None) || price.Amount == 0)
        {
            DisplayAvailability(null, 0);
            PriceText.Text = (price.Equals(ItemAmount.None) ? LocalizationKey.NoPrice : LocalizationKey.FreePrice).Localize();
            return;
        }
        Display(price.Item, price.Amount);
    }

    /// <summary>Shows a price, in which 0 is shown as a number.</summary>
    public void Display(Item? currencyItem, decimal priceValue)
    {
        DisplayAvailability(currencyItem, priceValue);
        PriceText.Text = IsStruckOut ? $"<s>{Amounts.Format(priceValue)}</s>" : Amounts.Format(priceValue);
        if (currencyItem is not null) CurrencyIcon.LoadFromAssetRef(currencyItem.Icon);
    }

    /// <summary>Shows an amount that the player receives, so it is never red.</summary>
    public void DisplayAmount(Item? item, decimal amount)
    {
        Display(item, amount);
        _item = null;
        Repaint();
    }

    /// <summary>Updates the colour, and shows the icon if there is an item, without changing the text.</summary>
    public void DisplayAvailability(Item? item, decimal priceValue)
    {
        (_item, _price) = (item, priceValue);
        CurrencyIcon?.Object.SetActive(item is not null);
        CurrencyIcon?.Object.Parent!.SetActive(item is not null);
        Repaint();
        InventoryButton.AddClick(() => CurrencyWikiScreen.Show(CurrencyIcon?.Sprite?.Name ?? ""));
    }

    protected override void OnEnable()
    {
        Screens.DataChanged += Repaint;
        Repaint();
    }

    protected override void OnDisable() => Screens.DataChanged -= Repaint;

    private void Repaint() => PriceText.OwnColor = IsAvailable ? ColorAvailable : ColorUnavailable;
}
