using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Ref;
using Vantra;

namespace Balance.Assets;

/// <summary>The package of configuration records that is shipped with the game.</summary>
/// <param name="data">As the content compiler wrote it.</param>
public sealed class BalancePackageAsset(byte[] data)
{
    private readonly Lazy<BalancePackageData> _written = new(() => Serializer.DeserializeFromBson<BalancePackageData>(new MemoryStream(data).Decompress())!);

    public byte[] Data => data;
    public string? Version => _written.Value.Version;

    /// <summary>The same for the same records.</summary>
    public string? Hash => _written.Value.Hash;
}

/// <summary>What a path in the configuration stands for.</summary>
public sealed record AssetReference(string Path, object Object);

/// <summary>Assets that stay loaded.</summary>
public sealed class BalanceAssetReferenceAsset(string? version, AssetReference[] references)
{
    private readonly Dictionary<string, AssetReference> _byPath = references.ToDictionary(static reference => reference.Path, StringComparer.Ordinal);

    /// <summary>Of the configuration that names them.</summary>
    public string? Version => version;
    public IReadOnlyList<AssetReference> References => references;

    public AssetReference? TryGetAsset(string path) => _byPath.GetValueOrDefault(path);
}

/// <summary>Loads what configuration records refer to. A missing asset is none, with one line in the log.</summary>
public static class BalanceAssetManager
{
    public const string ResourcesBalanceDirPath = "Balance";
    public const string ResourcesGeneratedDirPath = ResourcesBalanceDirPath + "/Generated";

    public const string PackagePath = ResourcesGeneratedDirPath + "/BalancePackageData";

    private const string ListPath = ResourcesGeneratedDirPath + "/BalanceAssetData";

    /// <summary>What cards show; pictures that fill the screen wait until they are wanted.</summary>
    private const string OnCards = "Icons/";

    private sealed class Kept
    {
        public BalanceAssetReferenceAsset? List { get; set; }
    }

    /// <summary>Loads the pictures of all cards beside the game and keeps them: no card comes up empty.</summary>
    public static async Task LoadListAsync()
    {
        var kept = GameLoop.Current.Part<Kept>();
        if (kept.List is not null || Serializer.DeserializeFromBson<BalanceAssetData>(await Vantra.Assets.LoadAsync<byte[]>(ListPath)) is not { } named) return;
        var references = new List<AssetReference>();
        var onCards = named.AssetRefs.Concat<BaseVantraAssetRef>(named.SpriteRefs)
            .Where(static reference => reference.Path!.StartsWith(OnCards, StringComparison.Ordinal)).DistinctBy(static reference => reference.Path);
        foreach (var reference in onCards)
            if (await reference.LoadAsync() is { } asset) references.Add(new(reference.Path!, asset));
        kept.List = new(named.Version, [.. references]);
    }

    /// <summary>One that is kept loaded.</summary>
    public static object? FindAsset(string? path) => string.IsNullOrEmpty(path) ? null : GameLoop.Current.Part<Kept>().List?.TryGetAsset(path)?.Object;

    /// <param name="assetType">Null takes whatever is there.</param>
    public static object? DoLoad(string? path, Type? assetType) =>
        string.IsNullOrEmpty(path) ? null : Known(path, assetType) ?? Vantra.Assets.Load(path, assetType ?? typeof(object));

    /// <inheritdoc cref="DoLoad"/>
    public static async Task<object?> DoLoadAsync(string? path, Type? assetType) =>
        string.IsNullOrEmpty(path) ? null : Known(path, assetType) ?? await Vantra.Assets.LoadAsync(path, assetType ?? typeof(object));

    /// <summary>The same picture may be wanted as another kind of thing.</summary>
    private static object? Known(string path, Type? assetType) =>
        FindAsset(path) is { } asset && (assetType is null ? asset is Texture : assetType.IsInstanceOfType(asset)) ? asset : null;
}
