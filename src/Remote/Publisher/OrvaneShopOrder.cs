using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Orvane;

/// <summary>An order that is being put together.</summary>
[Record]
public sealed class OrvaneShopOrder
{
    [JsonProperty("items", NullValueHandling = NullValueHandling.Ignore)] private List<OrvaneItemOrder> _items = [];
    [JsonProperty("bundles", NullValueHandling = NullValueHandling.Ignore)] private List<OrvaneBundleOrder> _bundles = [];
    [JsonProperty("containers", NullValueHandling = NullValueHandling.Ignore)] private List<OrvaneContainerOrder> _containers = [];
    [JsonProperty("virtualCurrencies", NullValueHandling = NullValueHandling.Ignore)] private List<OrvaneVirtualCurrencyOrder> _virtualCurrencies = [];

    /// <summary>Makes the order idempotent: a retry with the same id is not filled again.</summary>
    [JsonProperty("orderId", NullValueHandling = NullValueHandling.Ignore)] public string? OrderId { get; set; }

    /// <summary>The price that the buyer was shown. If it has changed since, the order is refused. Null accepts any price.</summary>
    [JsonProperty("price", NullValueHandling = NullValueHandling.Ignore)] public decimal? Price { get; set; }

    [JsonProperty("shopName")] public string? ShopName { get; set; }

    /// <summary>The buyer's publisher account.</summary>
    [JsonProperty("playerId")] public string? OrvaneId { get; set; }

    [JsonIgnore] public IReadOnlyList<OrvaneItemOrder> Items => _items;
    [JsonIgnore] public IReadOnlyList<OrvaneBundleOrder> Bundles => _bundles;
    [JsonIgnore] public IReadOnlyList<OrvaneContainerOrder> Containers => _containers;
    [JsonIgnore] public IReadOnlyList<OrvaneVirtualCurrencyOrder> VirtualCurrencies => _virtualCurrencies;

    public void PlaceItemOrder(string shopItemId, int quantity) => _items.Add(new(shopItemId, quantity));
    public void PlaceBundleOrder(string shopBundleId, int quantity) => _bundles.Add(new(shopBundleId, quantity));
    public void PlaceContainerOrder(string shopContainerId, int quantity) => _containers.Add(new(shopContainerId, quantity));
    public void PlaceVirtualCurrencyOrder(string shopVirtualCurrencyId, int quantity) => _virtualCurrencies.Add(new(shopVirtualCurrencyId, quantity));

    /// <summary>Removes all entries; shop and buyer stay.</summary>
    public void Flush()
    {
        _items.Clear();
        _bundles.Clear();
        _containers.Clear();
        _virtualCurrencies.Clear();
    }

    public List<string> GetItemsShopIds() =>
    [
        .. _items.Select(entry => entry.ShopItemId),
        .. _bundles.Select(entry => entry.ShopBundleId),
        .. _containers.Select(entry => entry.ShopContainerId),
        .. _virtualCurrencies.Select(entry => entry.ShopVirtualCurrencyId),
    ];

    [Record]
    public sealed record OrvaneItemOrder(
        [property: JsonProperty("shopItemId")] string ShopItemId, [property: JsonProperty("quantity")] int Quantity);

    [Record]
    public sealed record OrvaneBundleOrder(
        [property: JsonProperty("shopBundleId")] string ShopBundleId, [property: JsonProperty("quantity")] int Quantity);

    [Record]
    public sealed record OrvaneContainerOrder(
        [property: JsonProperty("shopContainerId")] string ShopContainerId, [property: JsonProperty("quantity")] int Quantity);

    [Record]
    public sealed record OrvaneVirtualCurrencyOrder(
        [property: JsonProperty("shopVirtualCurrencyId")] string ShopVirtualCurrencyId, [property: JsonProperty("quantity")] int Quantity);
}
