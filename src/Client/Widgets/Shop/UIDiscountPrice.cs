using System.Globalization;
using QVX.Cloud.Shared.IAP;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The price of an offer, in coins or in money, with the old one struck out before it:
/// <code>UIDiscountPrice price = new(); … price.Build(Place.Fill()), price.BuildTag(Place.At(24, 22, 92, 36)) … price.Repaint(model);</code>
/// </summary>
public sealed class UIDiscountPrice : UiComponent
{
    public UIPrice Price { get; } = new();
    public UIPrice WithoutDiscountPrice { get; } = new() { IsStruckOut = true };
    public Label FiatPrice { get; private set; } = null!;
    public Label FiatWithoutDiscountPrice { get; private set; } = null!;

    /// <summary>How much less it is.</summary>
    public Badge? DiscountText { get; private set; }
    public SceneObject? DiscountBlock { get; private set; }

    /// <summary>In the middle of its place: a button, which gives it its ink.</summary>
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

    /// <summary>The button's ink, but less of it: a grey of its own would be lost on a bright one.</summary>
    private static UiGroup Faded() => new() { Opacity = .6f };

    /// <summary>The leaning tag with the per cent, wherever the card wants it.</summary>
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
        FiatPrice.Text = WriteMoney(localizedPrice, isoCurrencyCode);
        var isLess = TryDisplayDiscount(localizedPrice, originalPriceAmount);
        FiatWithoutDiscountPrice.Object.SetActive(isLess);
        if (isLess) FiatWithoutDiscountPrice.Text = $"<s>{WriteMoney(originalPriceAmount, isoCurrencyCode)}</s>";
    }

    public void DisplayVirtualPrice(ItemAmount price, decimal originalPriceAmount)
    {
        Price.Display(price);
        var isLess = TryDisplayDiscount(price.Amount, originalPriceAmount);
        WithoutDiscountPrice.Object.SetActive(isLess);
        if (isLess) WithoutDiscountPrice.Display(null, originalPriceAmount); // one coin is enough
    }

    /// <returns>Whether there is one.</returns>
    public bool TryDisplayDiscount(decimal price, decimal originalPrice)
    {
        var isLess = originalPrice > price;
        DiscountBlock.SetActiveSafety(isLess);
        if (isLess && DiscountText.Exists()) DiscountText.Text = $"-{Amounts.WritePercent((int)((1 - price / originalPrice) * 100))}";
        return isLess;
    }

    /// <summary>As the currency's country writes it, with the code for the sign.</summary>
    private static string WriteMoney(decimal price, string isoCurrencyCode)
    {
        // A currency of no country must not leave the price of the offer before.
        if (!CurrencyHelper.TryGetCulture(isoCurrencyCode, out var culture)) return $"{price.ToString("0.00", CultureInfo.InvariantCulture)} {isoCurrencyCode}".Trim();
        var format = (NumberFormatInfo)culture.NumberFormat.Clone();
        format.CurrencySymbol = $" {isoCurrencyCode} ";
        return price.ToString("C", format).Trim();
    }
}
