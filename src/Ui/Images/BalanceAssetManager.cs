using QVX.Cloud.Shared.Extensions;

namespace Balance.Assets;

/// <summary>The package of configuration records that is shipped with the game. It holds its version and hash itself.</summary>
/// <param name="Data">As the content compiler wrote it.</param>
public sealed record BalancePackageAsset(byte[] Data);

/// <summary>Loads what configuration records refer to. A missing asset is none, with one line in the log.</summary>
public static class BalanceAssetManager
{
    public const string ResourcesBalanceDirPath = "Balance";
    public const string ResourcesGeneratedDirPath = ResourcesBalanceDirPath + "/Generated";

    private const string PackagePath = ResourcesGeneratedDirPath + "/BalancePackageData";

    /// <exception cref="BalanceContentException">The game was built without it.</exception>
    public static async Task<BalancePackageAsset> LoadPackageAsync() =>
        await DoLoadAsync(PackagePath, typeof(byte[])) is byte[] data
            ? new(data)
            : throw new BalanceContentException("BalancePackageAsset is absent!");

    /// <param name="assetType">Null takes whatever is there.</param>
    public static object? DoLoad(string? path, Type? assetType) =>
        string.IsNullOrEmpty(path) ? null : Vantra.Assets.Load(path, assetType ?? typeof(object));

    /// <inheritdoc cref="DoLoad"/>
    public static async Task<object?> DoLoadAsync(string? path, Type? assetType) =>
        string.IsNullOrEmpty(path) ? null : await Vantra.Assets.LoadAsync(path, assetType ?? typeof(object));
}
