namespace Vantra;

public enum TimelineWrap
{
    /// <summary>Stops at its end.</summary>
    None,

    /// <summary>Holds its last frame until it is stopped.</summary>
    Hold,
}

/// <summary>Plays a <see cref="Vantra.Timeline"/> whenever its object becomes active, or when code calls <see cref="Play"/>.</summary>
public sealed class TimelinePlayer : Component
{
    /// <summary>The objects that the tracks act on, by the tracks' names.</summary>
    [Authored] private List<(string Track, EngineObject Target)> Bindings { get; } = [];

    /// <summary>The objects that shots name, such as cameras.</summary>
    [Authored] private List<(string Name, EngineObject Target)> References { get; } = [];

    private readonly Dictionary<TimelineTrack, ClipMixer> _mixers = [];

    [Authored] public required Timeline Timeline { get; set; }
    [Authored] public TimelineWrap Wrap { get; set; }
    [Authored] public bool PlayOnEnable { get; set; } = true;
    [Authored] public float Speed { get; set; } = 1;

    /// <summary>Seconds from the start.</summary>
    public double Time { get; set; }
    public double Duration => Timeline.Duration;
    public bool IsPlaying { get; private set; }

    /// <summary>Raised after the end and after <see cref="Stop"/>, but not while the last frame is held.</summary>
    public event Action<TimelinePlayer>? Stopped;

    /// <summary>Binds an object to a track: <c>player.Bind("car", car)</c>.</summary>
    public TimelinePlayer Bind(string track, EngineObject target) => Set(Bindings, track, target);

    /// <summary>Sets the object that shots refer to by a name.</summary>
    public TimelinePlayer SetReference(string name, EngineObject target) => Set(References, name, target);

    public T? GetReference<T>(string name) where T : EngineObject => Find(References, name) as T;

    /// <summary>Plays on from the current time, or from the start if that is the end.</summary>
    public void Play()
    {
        if (Time >= Duration) Time = 0;
        IsPlaying = true;
        foreach (var mixer in _mixers.Values) mixer.Running = true;
    }

    /// <summary>Stops and goes back to the start. The objects keep their last pose.</summary>
    public void Stop()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        Time = 0;
        foreach (var mixer in _mixers.Values) mixer.Running = false;
        Stopped?.Invoke(this);
    }

    /// <summary>Applies the current time to all objects, without playing.</summary>
    public void Evaluate()
    {
        Pose();
        foreach (var mixer in _mixers.Values) mixer.Evaluate();
    }

    internal ClipMixer MixerOf(AnimationTrack track, SceneObject target, AnimationShot[] shots)
    {
        if (_mixers.TryGetValue(track, out var mixer) && mixer.Root == target) return mixer;
        if (mixer is not null) mixer.Running = false; // bound to something else meanwhile
        return _mixers[track] = new(target, Array.ConvertAll(shots, shot => shot.Clip)) { Running = IsPlaying };
    }

    protected internal override void OnEnable()
    {
        if (!PlayOnEnable) return;
        Time = 0;
        Play();
    }

    protected internal override void OnDisable() => Stop();

    protected internal override void Animate()
    {
        if (!IsPlaying) return;
        Pose();
        if (Time >= Duration && Wrap == TimelineWrap.None)
        {
            End().Forget();
            return;
        }
        Time = Math.Min(Time + GameTime.Delta * Speed, Duration);
    }

    /// <summary>Stops once the last frame was drawn.</summary>
    private async Task End()
    {
        await Frame.End();
        if (Time >= Duration) Stop();
    }

    private void Pose()
    {
        foreach (var track in Timeline.Tracks)
        {
            var target = Find(Bindings, track.Name);
            if (!target.Exists()) continue;
            if (track.TargetType.IsInstanceOfType(target)) track.Evaluate(this, target, Time);
            else Log.Error($"{this}: the track {track.Name} needs a {track.TargetType.Name}, but is bound to {target}.");
        }
    }

    private TimelinePlayer Set(List<(string, EngineObject)> list, string name, EngineObject target)
    {
        list.RemoveAll(entry => entry.Item1 == name);
        list.Add((name, target));
        return this;
    }

    private static EngineObject? Find(List<(string Name, EngineObject Target)> list, string name)
    {
        foreach (var entry in list)
            if (entry.Name == name) return entry.Target;
        return null;
    }
}
