using Newtonsoft.Json;
using QVX.Cloud.Shared.Orvane;
using QVX.Serialization;

namespace Server.Data.Orvane;

/// <summary>What an order has given to the player.</summary>
[Record]
public sealed class IssuedInventory
{
    [JsonProperty("items")] public List<Item>? Items { get; set; }
    [JsonProperty("containers")] public List<Container>? Containers { get; set; }
    [JsonProperty("virtualCurrencies")] public List<VirtualCurrency>? VirtualCurrencies { get; set; }

    public bool IsValid => CombineItems().Count > 0;

    public List<IInventoryIssuable> CombineItems() => [.. Items ?? [], .. Containers ?? [], .. VirtualCurrencies ?? []];

    /// <summary>Returns the fixed contents of a bundle, without random ones.</summary>
    public static IssuedInventory FromBundle(GetShopBundleByIdResponse bundle) => new()
    {
        Items = [.. (bundle.Items ?? []).Select(entry => new Item
        {
            ItemName = entry.DisplayName,
            ItemId = entry.Id,
            ExternalId = entry.ExternalId,
            ItemClass = "Car",
        })],
        Containers = [],
        VirtualCurrencies = [.. (bundle.VirtualCurrencyItems ?? []).Select(entry => new VirtualCurrency
        {
            CurrencyCode = entry.CurrencyCode,
            Amount = entry.Amount,
        })],
    };

    public string ToString(Func<IEnumerable<IInventoryIssuable>, string> itemFormatter) =>
        CombineItems() is { Count: > 0 } issued ? itemFormatter(issued) : "NoItems";

    public string ToStringIssuedItems() => ToString(ToStringIssuedInventoryFormatter);

    public static string ToStringIssuedInventoryFormatter(IEnumerable<IInventoryIssuable> things) => string.Join(',', things);
}
