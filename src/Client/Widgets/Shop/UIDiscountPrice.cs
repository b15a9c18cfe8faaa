using System.Globalization;
using QVX.Cloud.Shared.IAP;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The price of an offer in currency or real money, preceded by the struck-through original price if it is discounted:
/// <code>UIDiscountPrice price = new(); … price.Build(Place.Fill()), price.BuildTag(Place.At(24, 22, 92, 36)) … price.Repaint(model);</code>
/// </summary>
public sealed class UIDiscountPrice : UiComponent
{
    public UIPrice Price { get; } = new();
    public UIPrice WithoutDiscountPrice { get; } = new() { IsStruckOut = true };
    public Label FiatPrice { get; private set; } = null!;
    public Label FiatWithoutDiscountPrice { get; private set; } = null!;

    /// <summary>The discount in per cent.</summary>
    public Badge? DiscountText { get; private set; }
    public SceneObject? DiscountBlock { get; private set; }

    /// <summary>Builds the centred price for a button, whose text colour it uses.</summary>
    public SceneObject Build(RectTransform place, TextStyle? role = null)
    {
        role ??= Style.MediumAmount;
        var old = role with { Size = MathF.Round(role.Size * .75f) };
        (FiatPrice, FiatWithoutDiscountPrice) = (new() { Role = role }, new() { Role = old });
        var oldPrice = WithoutDiscountPrice.Build(Place.Size(), old);
        oldPrice.Add(Faded());
        return new("price")
        {
            place, this, new Row { Spacing = 14, Align = Align.Center },
            oldPrice, Price.Build(Place.Size(), role),
            new SceneObject("old money") { FiatWithoutDiscountPrice, Faded() }, new SceneObject("money") { FiatPrice },
        };
    }

    /// <summary>Fades the button's text colour, since a fixed grey would be unreadable on a bright button.</summary>
    private static UiGroup Faded() => new() { Opacity = .6f };

    /// <summary>Builds the slanted tag with the discount, which may be placed anywhere on the card.</summary>
    public SceneObject BuildTag(RectTransform place)
    {
        DiscountText = new() { Color = Assets.Load<BadgeColorConfig>("Config/BadgeColorConfig")!.DiscountConfig.SpriteColor };
        return DiscountBlock = new("discount", active: false) { place, DiscountText };
    }

    public void Repaint(ShopItemModel model)
    {
        var original = (decimal)(model.CustomData?.OriginalPrice ?? 0);
        var isMoney = model.FiatLocalizedPrice != 0;
        foreach (var label in (Label[])[FiatPrice, FiatWithoutDiscountPrice]) label.Object.SetActive(isMoney);
        foreach (var price in (UIPrice[])[Price, WithoutDiscountPrice]) price.Object.SetActive(!isMoney);
        if (isMoney) DisplayFiatPrice(model.FiatLocalizedPrice, model.IsoCurrencyCode ?? "", original);
        else DisplayVirtualPrice(model.Price, original);
    }

    public void DisplayFiatPrice(decimal localizedPrice, string isoCurrencyCode, decimal originalPriceAmount)
    {
        FiatPrice.Text = FormatMoney(localizedPrice, isoCurrencyCode);
        var isLess = TryDisplayDiscount(localizedPrice, originalPriceAmount);
        FiatWithoutDiscountPrice.Object.SetActive(isLess);
        if (isLess) FiatWithoutDiscountPrice.Text = $"<s>{FormatMoney(originalPriceAmount, isoCurrencyCode)}</s>";
    }

    public void DisplayVirtualPrice(ItemAmount price, decimal originalPriceAmount)
    {
        Price.Display(price);
        var isLess = TryDisplayDiscount(price.Amount, originalPriceAmount);
        WithoutDiscountPrice.Object.SetActive(isLess);
        if (isLess) WithoutDiscountPrice.Display(null, originalPriceAmount); // the new price already has the icon
    }

    /// <returns>Whether there is a discount.</returns>
    public bool TryDisplayDiscount(decimal price, decimal originalPrice)
    {
        var isLess = originalPrice > price;
        DiscountBlock.SetActiveSafety(isLess);
        if (isLess && DiscountText.Exists()) DiscountText.Text = $"-{Amounts.FormatPercent((int)((1 - price / originalPrice) * 100))}";
        return isLess;
    }

    /// <summary>Formats a price as in the currency's country, with the currency code instead of the symbol.</summary>
    private static string FormatMoney(decimal price, string isoCurrencyCode)
    {
        // An unknown currency must still replace the previous offer's price.
        if (!CurrencyHelper.TryGetCulture(isoCurrencyCode, out var culture)) return $"{price.ToString("0.00", CultureInfo.InvariantCulture)} {isoCurrencyCode}".Trim();
        var format = (NumberFormatInfo)culture.NumberFormat.Clone();
        format.CurrencySymbol = $" {isoCurrencyCode} ";
        return price.ToString("C", format).Trim();
    }
}
