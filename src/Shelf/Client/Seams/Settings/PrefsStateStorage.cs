using QVX.Cloud.Shared.Data;
using Shared.Threading;

namespace QVX;

/// <summary>Stores a player's state in the preferences, for a client without a back end.</summary>
/// <param name="scheduler">Runs every access.</param>
public sealed class PrefsStateStorage(TaskScheduler scheduler) : IStateStorage
{
    private const string StateKey = "yk.state", StateVersionKey = "yk.stateVer";

    private static readonly Version NoVersion = new(0, 0, 0);

    public Task<StateSnapshot?> GetState() => scheduler.Start(static () => StorageData.LoadPrefsRaw<StateSnapshot>(StateKey));

    /// <summary>Returns the version of the game that saved the state: 0.0.0 when there is none, null when it cannot be parsed.</summary>
    public Task<Version?> GetStateVersion() =>
        scheduler.Start(static () => StorageData.LoadPrefsRaw(StateVersionKey) is not { } text ? NoVersion : Version.TryParse(text, out var version) ? version : null);

    public Task Save(StateSnapshot state) => Task.WhenAll(
        scheduler.Start(() => StorageData.SavePrefsRaw(StateKey, state)), scheduler.Start(static () => StorageData.SavePrefsRaw(StateVersionKey, AppConfig.Version)));

    public Task ResetState() => Task.WhenAll(scheduler.Start(static () => StorageData.ClearPrefs(StateKey)), scheduler.Start(static () => StorageData.ClearPrefs(StateVersionKey)));
}
