using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>
/// What a service keeps for the one who plays, read anew whenever his data was. One run at a time, and any number of wishes
/// meanwhile give one more. A run that fails is repeated until one succeeds.
/// </summary>
/// <param name="read">Asks the back end about a player. What it returns takes the answer over, unless somebody else plays by then.</param>
/// <param name="forget">Somebody else plays: nothing of the last one may be seen.</param>
internal sealed class PlayerLoad(Func<string, Task<Action>> read, Action? forget = null)
{
    private const double LongestPauseSeconds = 30;

    private TaskCompletionSource _attempt = new();
    private string? _playerId;
    private bool _isRunning, _isAskedAgain;

    /// <summary>Once it has succeeded, for the one who plays now.</summary>
    public bool IsDone => _attempt.Task.IsCompletedSuccessfully;

    /// <summary>Whether it is loaded, or being loaded, for a player.</summary>
    public bool IsFor(string playerId) => _playerId == playerId;

    public void Request(string playerId)
    {
        if (_playerId is not null && _playerId != playerId) Reset();
        _playerId = playerId;
        _isAskedAgain = true;
        if (!_isRunning) Run().Forget();
    }

    /// <summary>The same, for who needs what holds from now on: completes when it was read once more.</summary>
    public Task Renew(string playerId)
    {
        if (IsDone) _attempt = new();
        Request(playerId);
        return AwaitInit();
    }

    /// <summary>Completes with the first success, and fails with an attempt that fails; who asks then waits for the next one.</summary>
    public Task AwaitInit() => _attempt.Task;

    /// <summary>What was read holds no longer: who waits now, waits for the next success.</summary>
    public void Reset()
    {
        if (IsDone) _attempt = new();
        forget?.Invoke();
    }

    private async Task Run()
    {
        _isRunning = true;
        double pause = 1;
        while (_isAskedAgain)
        {
            _isAskedAgain = false;
            if (await TryRead(_playerId!))
            {
                pause = 1;
                continue;
            }
            var end = GameTime.UnscaledNow + pause;
            await Wait.Until(() => _isAskedAgain || GameTime.UnscaledNow >= end);
            pause = Math.Min(pause * 2, LongestPauseSeconds);
            _isAskedAgain = true;
        }
        _isRunning = false;
    }

    private async Task<bool> TryRead(string playerId)
    {
        try
        {
            var take = await read(playerId);
            if (playerId != _playerId) return true;
            take();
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
        _ = failed.Task.Exception; // often nobody waits for it
    }
}
