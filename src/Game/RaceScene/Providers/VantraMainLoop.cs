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

    /// <summary>The time scale of the whole game. Setting the value that it has already does nothing, because that would end the requests of others.</summary>
    public float TimeScale
    {
        get => GameTime.Scale;
        set
        {
            if (value != GameTime.Scale) TimeScaler.Set(value);
        }
    }

    /// <summary>Creates a loop that is kept while scenes change.</summary>
    public static VantraMainLoop Create()
    {
        var loop = new VantraMainLoop();
        Scenes.Persistent.Add(new SceneObject(nameof(VantraMainLoop)) { loop });
        return loop;
    }

    public void Run(NetCommon? net, IUpdateMainLoop updater)
    {
        _updater = updater;
        // Starts at the last fixed step, so that the time between two ticks is measured from the tick.
        _startTime = Math.Floor(GameTime.Now / GameTime.FixedStep) * GameTime.FixedStep;
    }

    public Task Stop()
    {
        Object.DestroyNow();
        return Task.CompletedTask;
    }

    public void SetStartTime(DateTime serverTime) => throw new NotSupportedException("An offline race cannot follow a server's clock.");

    /// <summary>Advances the race by one step, in addition to the engine's own.</summary>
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
