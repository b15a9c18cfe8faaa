using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>
/// Loads a service's data for the signed-in player, and again whenever the player's data was reloaded. One load runs at a time, and
/// any number of requests during it cause one more. A failed load is retried until it succeeds.
/// </summary>
/// <param name="read">Requests a player's data from the back end. The returned action stores it, and is skipped if another player has signed in since.</param>
/// <param name="clear">Clears the data, for example when another player signs in.</param>
internal sealed class PlayerDataLoader(Func<string, Task<Action>> read, Action? clear = null)
{
    private const double LongestPauseSeconds = 30;

    private TaskCompletionSource _attempt = new();
    private string? _playerId;
    private bool _isRunning, _isRequested;

    /// <summary>Whether the current player's data has been loaded.</summary>
    public bool IsDone => _attempt.Task.IsCompletedSuccessfully;

    /// <summary>Whether it is loaded, or being loaded, for a player.</summary>
    public bool IsFor(string playerId) => _playerId == playerId;

    public void Request(string playerId)
    {
        if (_playerId is not null && _playerId != playerId) Reset();
        _playerId = playerId;
        _isRequested = true;
        if (!_isRunning) Run().Forget();
    }

    /// <summary>Requests a load and completes when fresh data has arrived.</summary>
    public Task Reload(string playerId)
    {
        if (IsDone) _attempt = new();
        Request(playerId);
        return AwaitInit();
    }

    /// <summary>Completes with the first success and fails when an attempt fails; calling it again then waits for the next attempt.</summary>
    public Task AwaitInit() => _attempt.Task;

    /// <summary>Discards the data. Callers of <see cref="AwaitInit"/> then wait for the next successful load.</summary>
    public void Reset()
    {
        if (IsDone) _attempt = new();
        clear?.Invoke();
    }

    private async Task Run()
    {
        _isRunning = true;
        double pause = 1;
        while (_isRequested)
        {
            _isRequested = false;
            if (await TryRead(_playerId!))
            {
                pause = 1;
                continue;
            }
            var end = GameTime.UnscaledNow + pause;
            await Wait.Until(() => _isRequested || GameTime.UnscaledNow >= end);
            pause = Math.Min(pause * 2, LongestPauseSeconds);
            _isRequested = true;
        }
        _isRunning = false;
    }

    private async Task<bool> TryRead(string playerId)
    {
        try
        {
            var store = await read(playerId);
            if (playerId != _playerId) return true;
            store();
            Screens.ReportChange();
            _attempt.TrySetResult();
            return true;
        }
        catch (Exception e)
        {
            Log.Error(e);
            if (!IsDone && playerId == _playerId) Fail(e);
            return playerId != _playerId;
        }
    }

    private void Fail(Exception error)
    {
        var failed = _attempt;
        _attempt = new();
        failed.SetException(error);
        _ = failed.Task.Exception; // marks it as observed: often no caller awaits the task
    }
}
