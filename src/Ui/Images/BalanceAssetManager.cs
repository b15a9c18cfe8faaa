using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Ref;
using Vantra;

namespace Balance.Assets;

/// <summary>The package of configuration records that is shipped with the game.</summary>
/// <param name="data">Output of the content compiler.</param>
public sealed class BalancePackageAsset(byte[] data)
{
    private readonly Lazy<BalancePackageData> _written = new(() => Serializer.DeserializeFromBson<BalancePackageData>(new MemoryStream(data).Decompress())!);

    public byte[] Data => data;
    public string? Version => _written.Value.Version;

    /// <summary>Identifies the contents: equal records give equal hashes.</summary>
    public string? Hash => _written.Value.Hash;
}

/// <summary>An asset with its path in the configuration.</summary>
public sealed record AssetReference(string Path, object Object);

/// <summary>Assets that stay loaded.</summary>
public sealed class BalanceAssetReferenceAsset(string? version, AssetReference[] references)
{
    private readonly Dictionary<string, AssetReference> _byPath = references.ToDictionary(static reference => reference.Path, StringComparer.Ordinal);

    /// <summary>Version of the configuration that refers to the assets.</summary>
    public string? Version => version;
    public IReadOnlyList<AssetReference> References => references;

    public AssetReference? TryGetAsset(string path) => _byPath.GetValueOrDefault(path);
}

/// <summary>Loads assets that configuration records refer to. For a missing asset it returns null and logs one line.</summary>
public static class BalanceAssetManager
{
    public const string ResourcesBalanceDirPath = "Balance";
    public const string ResourcesGeneratedDirPath = ResourcesBalanceDirPath + "/Generated";

    public const string PackagePath = ResourcesGeneratedDirPath + "/BalancePackageData";

    private const string ListPath = ResourcesGeneratedDirPath + "/BalanceAssetData";

    /// <summary>Path of the pictures on cards, which are preloaded. Full-screen pictures are loaded on demand.</summary>
    private const string CardIcons = "Icons/";

    private sealed class Preloaded
    {
        public BalanceAssetReferenceAsset? List { get; set; }
    }

    /// <summary>Loads the pictures of all cards in the background and keeps them, so that no card appears empty.</summary>
    public static async Task PreloadCardPicturesAsync()
    {
        var cache = GameLoop.Current.Part<Preloaded>();
        if (cache.List is not null || Serializer.DeserializeFromBson<BalanceAssetData>(await Vantra.Assets.LoadAsync<byte[]>(ListPath)) is not { } data) return;
        var references = new List<AssetReference>();
        var cardIcons = data.AssetRefs.Concat<BaseVantraAssetRef>(data.SpriteRefs)
            .Where(static reference => reference.Path!.StartsWith(CardIcons, StringComparison.Ordinal)).DistinctBy(static reference => reference.Path);
        foreach (var reference in cardIcons)
            if (await reference.LoadAsync() is { } asset) references.Add(new(reference.Path!, asset));
        cache.List = new(data.Version, [.. references]);
    }

    /// <summary>Returns a preloaded asset.</summary>
    public static object? FindAsset(string? path) => string.IsNullOrEmpty(path) ? null : GameLoop.Current.Part<Preloaded>().List?.TryGetAsset(path)?.Object;

    /// <param name="assetType">Null accepts any type.</param>
    public static object? DoLoad(string? path, Type? assetType) =>
        string.IsNullOrEmpty(path) ? null : FindPreloaded(path, assetType) ?? Vantra.Assets.Load(path, assetType ?? typeof(object));

    /// <inheritdoc cref="DoLoad"/>
    public static async Task<object?> DoLoadAsync(string? path, Type? assetType) =>
        string.IsNullOrEmpty(path) ? null : FindPreloaded(path, assetType) ?? await Vantra.Assets.LoadAsync(path, assetType ?? typeof(object));

    /// <summary>Returns a preloaded asset if its type matches, since a picture may also be requested as another type.</summary>
    private static object? FindPreloaded(string path, Type? assetType) =>
        FindAsset(path) is { } asset && (assetType is null ? asset is Texture : assetType.IsInstanceOfType(asset)) ? asset : null;
}
