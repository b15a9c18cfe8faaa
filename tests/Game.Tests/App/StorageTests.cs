using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Data;
using Vantra;

namespace QVX.Tests;

public sealed class StorageTests : IDisposable
{
    private readonly GameStage _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void APlayersStateComesBackWithTheVersionThatSavedIt()
    {
        IStateStorage storage = new PrefsStateStorage(TaskScheduler.FromCurrentSynchronizationContext());
        Assert.Equal((null, new Version(0, 0, 0)), (_game.Finish(storage.GetState()), _game.Finish(storage.GetStateVersion())));

        var state = NewPlayer.Create("me", _game.Finish(GameContent.LoadAsync()), new CloudServerTimeProvider()).StateSnapshot;
        _game.Finish(storage.Save(state));
        Assert.Equal(state.PlayerContext.RevealTime, _game.Finish(storage.GetState())!.PlayerContext.RevealTime);
        Assert.Equal(Version.Parse(AppConfig.Version), _game.Finish(storage.GetStateVersion()));

        StorageData.SavePrefsRaw("yk.stateVer", "damaged");
        Assert.Null(_game.Finish(storage.GetStateVersion()));
        _game.Finish(storage.ResetState());
        Assert.Null(_game.Finish(storage.GetState()));
    }

    [Fact]
    public void ARecordThatWasShippedIsReadOnce()
    {
        var storage = new StorageData();
        Assert.Null(storage.Get<GameUrlData>(load: false));
        Assert.Same(storage.Get<GameUrlData>(), storage.Get<GameUrlData>(load: false));
        Assert.Null(storage.Get<SettingsData>()); // no file belongs to it
        storage.Clear();
        Assert.Null(storage.Get<GameUrlData>(load: false));
    }

    [Theory]
    [InlineData("{\"Version\":\"1.4\"}", true, "1.4")]
    [InlineData("{\"Version\":", false, "")]
    [InlineData("", false, "")]
    public void ADamagedRecordIsANewOne(string text, bool isRead, string version)
    {
        Assert.Equal(isRead, JsonUtilities.TryDeserializeJson<AppConfigData>(text, out var data));
        Assert.Equal(version, data.Version);
    }
}
