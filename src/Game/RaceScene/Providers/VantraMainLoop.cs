using QVX.Net;
using QVX.Tutorial;
using Vantra;

namespace QVX.Race;

/// <summary>Runs a race on the engine's own frames and fixed steps: for races on this device.</summary>
public sealed class VantraMainLoop : Component, IMainLoop
{
    private IUpdateMainLoop? _updater;
    private double _startTime;

    public long FixedTick { get; private set; }
    public float LastDeltaTimeSec { get; private set; }
    public float TimeSinceStartSec { get; private set; }
    public float FixedTimeSinceStartSec => FixedTick * GameTime.FixedStep;
    public DateTime StartTime => GameLoop.Current.Time.GetUtcNow().UtcDateTime;

    /// <summary>That of the whole game. What it is already is no request: those of others would end.</summary>
    public float TimeScale
    {
        get => GameTime.Scale;
        set
        {
            if (value != GameTime.Scale) TimeScaler.Set(value);
        }
    }

    /// <summary>A loop that also lives on while scenes change.</summary>
    public static VantraMainLoop Create()
    {
        var loop = new VantraMainLoop();
        Scenes.Kept.Add(new SceneObject(nameof(VantraMainLoop)) { loop });
        return loop;
    }

    public void Run(NetCommon? net, IUpdateMainLoop updater)
    {
        _updater = updater;
        // From the last fixed step, so that time between two ticks counts from the tick.
        _startTime = Math.Floor(GameTime.Now / GameTime.FixedStep) * GameTime.FixedStep;
    }

    public Task Stop()
    {
        Object.DestroyNow();
        return Task.CompletedTask;
    }

    public void SetStartTime(DateTime serverTime) => throw new NotSupportedException("A race on the device has no other clock.");

    /// <summary>One step of the race, out of turn.</summary>
    public void Tick() => _updater?.FixedUpdate(++FixedTick);

    protected override void FixedUpdate() => Tick();

    protected override void Update()
    {
        if (_updater is null) return;
        LastDeltaTimeSec = GameTime.Delta;
        TimeSinceStartSec = (float)(GameTime.Now - _startTime);
        _updater.Update(LastDeltaTimeSec, (long)(TimeSinceStartSec * TaskMainLoop.SecondsToMilliseconds));
    }
}
