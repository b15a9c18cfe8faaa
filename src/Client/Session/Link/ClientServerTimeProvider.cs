using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Remote;
using Vantra;

namespace QVX;

/// <summary>
/// The back end's clock, based on its answers and never ahead of it. Even a back end in this process has a clock of its own, which
/// differs from the machine's after that was set back.
/// </summary>
public sealed class ClientServerTimeProvider(IMethodExecutor executor, TimeProvider time) : IServerTimeProvider
{
    private static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(2), MaxTransitTime = TimeSpan.FromSeconds(5), RetryDelay = TimeSpan.FromSeconds(5);

    /// <summary>The device's time is what it would be without a change of its clock, so that a change during a request is noticed afterwards.</summary>
    private (DateTime Server, long Stamp, DateTime Device)? _answered;

    private long _lastAnswer;
    private Task _resync = Task.CompletedTask;

    private DateTime DeviceTime => time.GetUtcNow().UtcDateTime;

    /// <summary>Requests the back end's time, and once more after a slow answer: the clock would be behind by the time that it took.</summary>
    public async Task GetServerTime()
    {
        var begun = time.GetTimestamp();
        await RequestTime();
        if (time.GetElapsedTime(begun) > Tolerance) await RequestTime();
    }

    /// <summary>A back end without a clock answers with the default value, which is ignored.</summary>
    private async Task RequestTime()
    {
        var (begun, device) = (time.GetTimestamp(), DeviceTime);
        var answer = await executor.GetServerTimeUtc();
        if (answer.ServerTimeUtc == default) return;
        _lastAnswer = time.GetTimestamp();
        _answered = (answer.ServerTimeUtc, _lastAnswer, device + time.GetElapsedTime(begun, _lastAnswer));
    }

    /// <summary>Returns the back end's time; until it has answered, the device's.</summary>
    public DateTime GetTime() => _answered is { } known ? known.Server + time.GetElapsedTime(known.Stamp) : DeviceTime;

    /// <summary>Requests the time again if the machine has slept or its clock was changed: the elapsed time is unknown then.</summary>
    public void ResyncAfterClockChange()
    {
        if (!_resync.IsCompleted || _answered is not { } known || (GetTime() - known.Server - (DeviceTime - known.Device)).Duration() <= Tolerance) return;
        _resync = Resync();
    }

    /// <summary>Advances the clock to an event's time, which has passed at the back end. Ignores events from before its clock was corrected.</summary>
    public void MoveTo(DateTime serverTime)
    {
        var ahead = serverTime - GetTime();
        if (_answered is not { } known || ahead <= TimeSpan.Zero || (ahead > Tolerance && time.GetElapsedTime(_lastAnswer) < MaxTransitTime)) return;
        var now = time.GetTimestamp();
        _answered = (serverTime, now, known.Device + time.GetElapsedTime(known.Stamp, now));
    }

    /// <summary>Requests the time. After an error, waits before the next request: a machine that wakes up often has no network yet.</summary>
    private async Task Resync()
    {
        if (!(await GetServerTime().TryExecute()).IsSuccess) await Task.Delay(RetryDelay, time);
    }
}
