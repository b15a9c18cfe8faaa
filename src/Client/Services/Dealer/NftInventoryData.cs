using QVX.Cloud.Shared.Aggregate.Events.Nft;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl.Items;
using Vantra;

namespace QVX;

/// <summary>The tokens that the player owns at the publisher, and the catalogue of all token types.</summary>
public sealed class NftInventoryData
{
    private readonly PlayerDataLoader _catalogue, _inventory;
    private readonly NftReloadPrompt _prompt = new();

    public NftInventoryData()
    {
        _catalogue = new(ReadCatalogue);
        _inventory = new(ReadInventory, () => Items = null);
        Services.User.OnInitialized += OnInitialized;
        Services.User.ServerEvent += OnServerEvent;
    }

    /// <summary>Null until they were loaded.</summary>
    public IReadOnlyList<OrvaneItem>? Items { get; private set; }

    /// <summary>The catalogue by item id; null until it was loaded.</summary>
    public IReadOnlyDictionary<string, OrvaneItemSearchResult>? AllMeta { get; private set; }

    public bool HasWorkshops => Items?.Any(IsWorkshop) == true;

    /// <param name="nftId">Id of the owned token.</param>
    public OrvaneItem? GetItem(string? nftId) => Items?.FirstOrDefault(item => item.InventoryItemId == nftId);

    /// <inheritdoc cref="GetItem"/>
    public bool HasItem(string? nftId) => GetItem(nftId) is not null;

    /// <param name="id">Id of the catalogue entry.</param>
    public OrvaneItemSearchResult? GetMetaData(string? id) => id is null ? null : AllMeta?.GetValueOrDefault(id);

    /// <inheritdoc cref="GetMetaData"/>
    public OrvaneTokenMetadata? GetTokenMeta(string? id) => GetMetaData(id)?.TokenMetadata;

    /// <summary>Returns the game's item for a currency code of the marketplace.</summary>
    public static Item? GetPriceItem(string? itemName) => itemName is null ? null : Services.User.GameContext?.GameBalance.GetItemByCode(itemName);

    /// <summary>Completes when the catalogue is loaded.</summary>
    public Task AwaitInit() => _catalogue.AwaitInit();

    /// <summary>Reloads the player's tokens.</summary>
    public Task Update() => _inventory.Reload(Services.User.Game.PlayerId);

    public void UpdateAsync() => _inventory.Request(Services.User.Game.PlayerId);

    private void OnInitialized()
    {
        if (AllMeta is null) _catalogue.Request(Services.User.Game.PlayerId);
        UpdateAsync();
    }

    private async Task<Action> ReadCatalogue(string playerId)
    {
        var answer = await Services.Server.MethodExecutor.GetOrvaneItemsMetadata(playerId);
        return () => AllMeta = (answer.Items ?? []).Where(entry => entry.Id is not null).DistinctBy(entry => entry.Id).ToDictionary(entry => entry.Id!);
    }

    private async Task<Action> ReadInventory(string playerId)
    {
        var answer = await Services.Server.MethodExecutor.GetPlayerInventory(playerId);
        return () =>
        {
            Items = answer.Items ?? [];
            var (cars, workshops, sparks) = (Items.Count(IsCar), Items.Count(IsWorkshop), Items.Count(IsSpark));
            Log.Debug($"Load nft items: {Items.Count} (cars: {cars}, workshops: {workshops}, sparks: {sparks}) (meta: {AllMeta?.Count ?? 0})");
        };
    }

    private static bool IsCar(OrvaneItem item) => item.ItemClass == "Car";
    private static bool IsWorkshop(OrvaneItem item) => item.ItemClass == "Workshop";
    private static bool IsSpark(OrvaneItem item) => item.ItemClass == "Spark Plug";

    private void OnServerEvent(IAggregateEvent evt)
    {
        if (evt is NftItemStatusChangedEvent) _prompt.Show().Forget();
    }
}

public static partial class Services
{
    public static NftInventoryData NftInventory => GetOrCreate<NftInventoryData, NftInventoryData>();
}
