using Q2X;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.UI;

// The basket, with the price and duration of the workshop's job.
public sealed partial class CarCustomizeScreenModel
{
    private static readonly CustomizationPart[] Kits = [.. Enum.GetValues<CarPart>().Select(part => part.GetCustomizationPartByBodyKit()).OfType<CustomizationPart>()];

    /// <summary>The price of a part that is removed.</summary>
    public static ItemAmount Free => new(Services.Balance.ItemMapping.SoftCurrencyItem, 0);

    /// <summary>Prices for cars of this class.</summary>
    private CarCustomizePriceBalance[] _prices = [];

    /// <summary>Colours first, then rims, then kits.</summary>
    public IReadOnlyList<CartItem> GoodsCart { get; private set; } = [];

    /// <summary>An entry for each currency.</summary>
    public ItemArray Total { get; private set; } = [];
    public TimeSpan InstallTime { get; private set; }

    /// <summary>Whether the open part differs from the look of the real car.</summary>
    public bool HasDiff => GoodsCart.Any(item => OpenParts().Contains(item.CustomizationPart));

    private Modifiers Modifiers => Workshop is ClubWorkshopService club ? club.GetModifiers(WorkshopSlotType.Customization) : ClubWorkshopService.DefaultModifiers;

    /// <param name="variantName">As in the price list: the letter of a kit, a finish, the name of a rim, "Stock", or empty for any custom colour.</param>
    public ItemAmount GetPartPrice(CustomizationPart part, string? variantName) =>
        (FindPrice(part, variantName)?.Price ?? ItemAmount.None).Multiply(Modifiers.CostModifier);

    private void UpdateGoods()
    {
        GoodsCart = [.. CustomizationExtensions.GetCustomizeDifferences(_stored, Look)
            .OrderBy(item => item.CustomizationPart == CustomizationPart.Rims ? 1 : Kits.Contains(item.CustomizationPart) ? 2 : 0)
            .Select(item => new CartItem(item.CustomizationPart, PriceNameOf(item), item.CustomizationPart.GetNameId()))];
        Total = GetAllPricesByItem();
        UpdateTotalInstallTime();
    }

    /// <summary>Applies the modifier to the sum, as the workshop does.</summary>
    private ItemArray GetAllPricesByItem()
    {
        ItemArray sum = [];
        foreach (var item in GoodsCart) sum.SafeMerge(FindPrice(item.CustomizationPart, item.CustomizationVariant)?.Price);
        sum.Multiply(Modifiers.CostModifier);
        return sum;
    }

    private void UpdateTotalInstallTime()
    {
        var time = BaseTime + CurrentCar!.Balance.ClassRarityParams.DefaultCustomizeByTier;
        foreach (var item in GoodsCart) time += GetPartInstallTime(item.CustomizationPart, item.CustomizationVariant);
        InstallTime = GoodsCart.Count == 0 ? TimeSpan.Zero : TimeSpanExtensions.Multiply(time, Modifiers.TimeModifier);
    }

    private TimeSpan GetPartInstallTime(CustomizationPart part, string? variantName) => FindPrice(part, variantName)?.InstallTime ?? TimeSpan.Zero;

    private TimeSpan BaseTime => Workshop.WorkshopType == WorkshopType.ClubWorkshop
        ? Services.Balance.ClubSettings!.DefaultCustomizeTime
        : Services.Balance.PersonalWorkshop.DefaultCustomizeTime;

    private void SetupPrices() => _prices = Array.FindAll(Services.Balance.CustomizePrices, price => price.CarClass == CurrentCar!.Balance.CarClass);

    private CarCustomizePriceBalance? FindPrice(CustomizationPart part, string? variantName) =>
        variantName is null ? null : Array.Find(_prices, price => price.CustomizationPart == part && price.CustomizationVariantName == variantName);

    /// <summary>Returns null for a part that is removed, which is free.</summary>
    private static string? PriceNameOf(CustomizationItem item) => string.IsNullOrEmpty(item.CustomizationVariantName) ? null : item.GetPriceName(Services.Balance.Rims);

    private CustomizationPart[] OpenParts() => CustomizePart switch
    {
        CarCustomizePart.BodyKits => CurrentBodyKitGroup?.GetCustomizationPartByBodyKit() is { } part ? [part] : Kits,
        CarCustomizePart.Rims => [CustomizationPart.Rims],
        // Choosing a stock colour may have removed the custom paint.
        CarCustomizePart.StockPaint => HasCustomPaint ? [CustomizationPart.Colors] : [CustomizationPart.Colors, CustomizationPart.CustomColors, CustomizationPart.CustomMaterial],
        CarCustomizePart.CustomPaint => [CustomizationPart.CustomColors, CustomizationPart.CustomMaterial],
        CarCustomizePart.UnderglowLight => [CustomizationPart.Underglow],
        CarCustomizePart.Smoke => [CustomizationPart.Smoke],
        _ => [],
    };
}
