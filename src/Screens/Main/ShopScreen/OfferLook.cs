using QVX.Cloud.Shared.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The look of featured offers, on their cards and in their popups.</summary>
internal static class OfferLook
{
    public static readonly TextStyle Title = new(50, 850, 75);

    private static readonly Color DefaultColor = Style.Nitro;

    public static Color ColorOf(ShopItemModel model) =>
        Color.TryParse((model.CustomData as FeaturedShopItemCustomData)?.Color, out var color) ? color.WithAlpha(1) : DefaultColor;

    /// <summary>Returns a dark gradient, tinted most at the left. Bright colours tint less, or amber would turn to mud.</summary>
    public static IReadOnlyList<GradientStop> Fill(Color color)
    {
        var luminance = .2126f * color.R + .7152f * color.G + .0722f * color.B;
        var share = MathF.Min(1, .3f / MathF.Max(luminance, .01f));
        return [new(0, Tint(.36f * share)), new(.5f, Tint(.27f * share)), new(1, Tint(.07f))];

        Color Tint(float part) => Color.Lerp(Style.Ink, color, part);
    }

    public static string KindOf(ShopItemModel model) => model.ItemType switch
    {
        ShopItemType.Bundle => "lbl_shop_bundle",
        ShopItemType.Container => "lbl_shop_box",
        _ => "lbl_shop_workshop",
    };
}
