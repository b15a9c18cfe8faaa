using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Remote;
using Vantra;

namespace QVX;

/// <summary>The back end's clock: the same one where it runs in this process, elsewhere as it was answered and never ahead of it.</summary>
public sealed class ClientServerTimeProvider(IMethodExecutor executor, TimeProvider time) : IServerTimeProvider
{
    private static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(2), LongestWay = TimeSpan.FromSeconds(5);

    private (DateTime Server, long Stamp, DateTime Device)? _answered;
    private long _lastAnswer;

    private DateTime DeviceTime => time.GetUtcNow().UtcDateTime;

    /// <summary>Asks the back end. One without a clock answers the beginning of time, which is no answer.</summary>
    public async Task GetServerTime()
    {
        if (executor.IsLocal) return;
        var answer = await executor.GetServerTimeUtc();
        if (answer.ServerTimeUtc == default) return;
        _lastAnswer = time.GetTimestamp();
        _answered = (answer.ServerTimeUtc, _lastAnswer, DeviceTime);
    }

    /// <summary>Until the back end has answered, the device's time.</summary>
    public DateTime GetTime() => _answered is { } known ? known.Server + time.GetElapsedTime(known.Stamp) : DeviceTime;

    /// <summary>Asks again when the machine has slept or somebody has set its clock: nobody knows for how long.</summary>
    public void Watch()
    {
        if (_answered is not { } known || (GetTime() - known.Server - (DeviceTime - known.Device)).Duration() <= Tolerance) return;
        _answered = (GetTime(), time.GetTimestamp(), DeviceTime); // until the answer comes
        GetServerTime().Forget();
    }

    /// <summary>The back end has done something at this time, so it is no earlier there: unless that was on its way while its clock was put right.</summary>
    public void MoveTo(DateTime serverTime)
    {
        var ahead = serverTime - GetTime();
        if (_answered is null || ahead <= TimeSpan.Zero || (ahead > Tolerance && time.GetElapsedTime(_lastAnswer) < LongestWay)) return;
        _answered = (serverTime, time.GetTimestamp(), DeviceTime);
    }
}
