using Balance;
using Balance.Assets;
using QVX.BackEnd;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX;

/// <summary>Serves a back end with the balance that the game ships with.</summary>
internal sealed class LocalBalanceProvider : IBalanceProvider
{
    public Task<BalanceDatabase> Load(string[] urls) => GameContent.LoadAsync();
}

/// <summary>The configuration that the game is shipped with. It is read once a process and never changes, so any thread may use it.</summary>
public static class GameContent
{
    private static readonly Lock Lock = new();
    private static readonly Lazy<CityContent> LazyCity = new(static () => CityContent.Load(ReadFile(CityContent.PackagePath)));
    private static Task<BalanceDatabase>? _reading;

    /// <summary>Null until <see cref="LoadAsync"/> has completed once.</summary>
    public static GameBalance? Balance => _reading is { IsCompletedSuccessfully: true } read ? read.Result.Get<GameBalance>() : null;

    /// <summary>The city's people and what its shops sell.</summary>
    public static CityContent City => LazyCity.Value;

    /// <summary>Starts reading the balance unless it is being read or is loaded already. Retries after a failure.</summary>
    public static Task<BalanceDatabase> LoadAsync()
    {
        lock (Lock) return _reading is null or { IsFaulted: true } ? _reading = Task.Run(Read) : _reading;
    }

    /// <exception cref="BalanceContentException">The file is missing.</exception>
    public static byte[] ReadFile(string address) =>
        Assets.ReadFile(address) ?? throw new BalanceContentException($"The installation is incomplete: \"{address}\" is missing. Install the game again.");

    /// <summary>The balance as it was compiled.</summary>
    public static BalancePackageAsset ReadPackage() => new(ReadFile(BalanceAssetManager.PackagePath));

    private static BalanceDatabase Read() => BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(ReadPackage().Data)));
}
