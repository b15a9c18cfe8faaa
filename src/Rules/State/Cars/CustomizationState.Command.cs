using System.Text.RegularExpressions;
using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Data;

public sealed partial class CustomizationState
{
    /// <summary>Charges for everything that differs in a new look and applies it, after the back end has reserved a place in a workshop.</summary>
    /// <param name="defaultCustomizeTime">The time that every job takes in this workshop.</param>
    /// <param name="customizeTimeModifier">The workshop's factor on the time.</param>
    /// <param name="costModifier">The workshop's factor on the price.</param>
    public sealed partial class InboxWorkshopCarCustomize(
        string? id, string? sender, string? carObjectId, Customize customize, TimeSpan defaultCustomizeTime, float customizeTimeModifier,
        float costModifier)
        : InboxCarCommand(carObjectId, id, sender)
    {
        private ItemArray _modifiedCost = [];

        public static event Action<InboxWorkshopCarCustomize>? CustomizationApply;

        [JsonProperty] public Customize Customization { get; set; } = customize;
        [JsonProperty] public float CustomizeTimeModifier { get; set; } = customizeTimeModifier;
        [JsonProperty] public float CostModifier { get; set; } = costModifier;
        [JsonProperty] public TimeSpan DefaultCustomizeTime { get; set; } = defaultCustomizeTime;

        /// <summary>The look before the change.</summary>
        public Customize OldCustomization { get; private set; }

        public TimeSpan CustomizeInstallTime { get; private set; }

        /// <summary>Returns null if the item is not for sale.</summary>
        public CarCustomizePriceBalance? GetCustomizePriceOrNull(CustomizationItem item, CarBalance carBalance)
        {
            var name = item.GetPriceName(Context.GameBalance.Rims);
            return name is null ? null : Array.Find(Context.GameBalance.CustomizePrices, price => price.CarClass.Name == carBalance.CarClass.Name
                && price.CustomizationPart == item.CustomizationPart && price.CustomizationVariantName == name);
        }

        protected override bool Check()
        {
            if (!base.Check()) return false;

            var total = new ItemArray();
            var time = DefaultCustomizeTime + CarState.Balance.ClassRarityParams.DefaultCustomizeByTier;
            foreach (var item in CustomizationExtensions.GetCustomizeDifferences(CarState.Customization, Customization))
            {
                if (string.IsNullOrEmpty(item.CustomizationVariantName)) continue; // taking a part off is free

                if (!IsOffered(item) || GetCustomizePriceOrNull(item, CarState.Balance) is not { } price)
                {
                    Log.Error($"Unable to get customization price balance for item {item}");
                    return false;
                }
                time += price.InstallTime;
                total.SafeMerge(price.Price);
            }

            if (!TryGetDuration(time, CustomizeTimeModifier, out var duration))
            {
                Log.Error($"The time modifier {CustomizeTimeModifier} is out of range");
                return false;
            }
            CustomizeInstallTime = duration;
            total.Multiply(CostModifier);
            _modifiedCost = total;
            if (Context.Inventory.ContainsItemsArray(_modifiedCost)) return true;

            Log.Error($"Not enough items to apply customization, required: {_modifiedCost}");
            return false;
        }

        /// <summary>Whether the car offers the item. Prices apply to a whole class, but not every car in it has all parts.</summary>
        private bool IsOffered(CustomizationItem item)
        {
            var name = item.CustomizationVariantName!;
            switch (item.CustomizationPart)
            {
                case CustomizationPart.CustomColors or CustomizationPart.Smoke or CustomizationPart.Underglow:
                    return name == CustomizationExtensions.StockVariantName || Colour().IsMatch(name);
                case CustomizationPart.Rims:
                    return Array.Exists(Context.GameBalance.Rims, rim => rim.Template == name && rim.CheckRimEdition(CarState) && rim.CheckHiddenRims(CarState));
                case CustomizationPart.Colors when CarState.Balance.Customize.Colors is []:
                    return true;
                default:
                    return CarState.Balance.Customize.GetVariants(item.CustomizationPart) is not { } variants
                        || variants.Exists(variant => variant.ToString() == name);
            }
        }

        protected override void Execute()
        {
            Context.Inventory.Charge(_modifiedCost, ItemSourceType.CarCustomizationCost, nameof(InboxWorkshopCarCustomize));
            OldCustomization = CarState.Customization;
            CarState.CustomizationState.StartInstalling(this, Customization, CustomizeInstallTime);
            CarState.ThumbnailIconFileNameChanged = true;
            if (!Context.SuppressEvents) CustomizationApply.TryInvoke(this);
        }

        [GeneratedRegex("^#([0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})$")]
        private static partial Regex Colour();
    }
}
