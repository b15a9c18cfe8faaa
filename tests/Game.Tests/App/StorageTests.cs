using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Data;
using Vantra;

namespace QVX.Tests;

public sealed class StorageTests : IDisposable
{
    private readonly GameStage _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AShippedRecordIsReadOnce()
    {
        var storage = new StorageData();
        Assert.Null(storage.Get<GameUrlData>(load: false));
        Assert.Same(storage.Get<GameUrlData>(), storage.Get<GameUrlData>(load: false));
        Assert.Null(storage.Get<SettingsData>()); // there is no file for it
        storage.Clear();
        Assert.Null(storage.Get<GameUrlData>(load: false));
    }
}
