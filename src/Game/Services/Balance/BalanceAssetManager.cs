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

    public static async Task<BalancePackageAsset?> LoadPackageAsync() =>
        await LoadAsync<byte[]>(PackagePath) is { } data ? new BalancePackageAsset(data) : null;

    public static T? Load<T>(string? path) where T : class =>
        string.IsNullOrEmpty(path) ? null : Vantra.Assets.Load<T>(path);

    public static async Task<T?> LoadAsync<T>(string? path) where T : class =>
        string.IsNullOrEmpty(path) ? null : await Vantra.Assets.LoadAsync<T>(path);
}
