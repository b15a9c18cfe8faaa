using System.Numerics;

namespace Vantra.Audio;

/// <summary>The sound state of an object: its parameters, switches and playing sounds. It is added when the object first needs it.</summary>
internal sealed class SoundEmitter : Component
{
    private const float SpeedOfSound = 343;

    /// <summary>Faster than any car: the camera has jumped, which must not be heard.</summary>
    private const float LargestClosingSpeed = 150;

    private float _distance = -1, _closingSpeed;

    public Dictionary<string, float> Parameters { get; } = [];
    public Dictionary<string, string> Switches { get; } = [];
    public List<PlayingSound> Playing { get; } = [];
    public SoundGroup Group { get; private set; } = new();

    public static SoundEmitter Of(SceneObject target) => target.GetOrAdd<SoundEmitter>();

    /// <summary>Sets a parameter of all sounds that are not about to end: their successors may be playing already.</summary>
    public void SendParameter(string parameter, float value)
    {
        foreach (var playing in Playing)
            if (playing.IsHeard) playing.Voice.Signal.Set(parameter, value);
    }

    public void Place(PlayingSound playing)
    {
        var (source, voice) = (playing.Source, playing.Voice);
        var isFlat = source.Reach <= 0 || Group.IsPlayerInside;
        var (pan, distance) = isFlat ? (0, 0) : AudioListener.Hear(Transform.Position);
        // Each value is set once: the audio thread may look at any moment.
        voice.Gain = isFlat ? playing.Gain : playing.Gain * source.Reach / (source.Reach + distance);
        voice.Pan = pan;
        voice.Pitch = isFlat ? 1 : 1 + _closingSpeed / SpeedOfSound;
    }

    /// <summary>Removes sounds that have ended, and notifies those who wait for it.</summary>
    public void Prune()
    {
        for (var i = Playing.Count - 1; i >= 0; i--)
        {
            if (!Playing[i].Voice.IsOver) continue;
            var ended = Playing[i];
            Playing.RemoveAt(i);
            if (ended.OnEnd is not null) NotifyEnd(ended);
        }
    }

    protected internal override void OnAdded()
    {
        if (Object.Parent is { } parent) Group = Playback.World.Events.GroupOf(parent);
        Group.Emitters.Add(this);
        Playback.World.Events.Emitters.Add(this);
    }

    protected internal override void LateUpdate()
    {
        Prune();
        if (Playing.Count == 0) return;
        UpdateClosingSpeed(AudioListener.Hear(Transform.Position).Distance);
        foreach (var playing in Playing)
        {
            Place(playing);
            playing.Voice.Signal.Prepare(Playback.IsLive);
        }
    }

    protected override void OnDestroying()
    {
        base.OnDestroying();
        foreach (var playing in Playing) playing.Voice.Stop();
        Group.Emitters.Remove(this);
        Playback.World.Events.Forget(this);
    }

    private void NotifyEnd(PlayingSound ended)
    {
        if (!Playing.Exists(other => other.Id == ended.Id)) GameLoop.Run(() => ended.OnEnd!(ended.Id));
    }

    private void UpdateClosingSpeed(float distance)
    {
        if (GameTime.Delta <= 0) return;
        var speed = _distance < 0 ? 0 : (_distance - distance) / GameTime.Delta;
        _distance = distance;
        if (Math.Abs(speed) > LargestClosingSpeed) return;
        _closingSpeed += (speed - _closingSpeed) * Math.Min(1, GameTime.Delta * 8); // smoothed, since steps between frames would be heard
    }
}

/// <summary>A sound that an event started.</summary>
internal sealed class PlayingSound(SoundSource source, Voice voice)
{
    public SoundSource Source => source;
    public Voice Voice => voice;
    public float Gain { get; } = MathF.Pow(10, source.Decibels / 20);

    public uint Id { get; set; }

    /// <summary>Id of the last event that posted the sound, even if it was playing already.</summary>
    public uint Event { get; set; }
    public Action<uint>? OnEnd { get; init; }
    public bool IsHeard => voice is { IsOver: false, IsStopping: false };
}
