using Balance;
using Balance.Assets;
using QVX.SerializationData.Balance.Impl;

namespace QVX;

/// <summary>The configuration that the game is shipped with. It is read once a process and never changes, so any thread may use it.</summary>
public static class GameContent
{
    private static readonly Lock Lock = new();
    private static Task<BalanceDatabase>? _reading;

    /// <summary>Null until <see cref="LoadAsync"/> has completed once.</summary>
    public static GameBalance? Balance => _reading is { IsCompletedSuccessfully: true } read ? read.Result.Get<GameBalance>() : null;

    /// <summary>Begins to read it, unless somebody has already. After a failure it begins anew.</summary>
    public static Task<BalanceDatabase> LoadAsync()
    {
        lock (Lock) return _reading is null or { IsFaulted: true } ? _reading = ReadAsync() : _reading;
    }

    private static async Task<BalanceDatabase> ReadAsync()
    {
        var package = await BalanceAssetManager.LoadPackageAsync();
        return await Task.Run(() => BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(package.Data))));
    }
}
