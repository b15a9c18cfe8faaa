namespace Vantra.Audio;

public enum RolloffMode
{
    /// <summary>Half as loud at twice the minimum distance.</summary>
    Logarithmic,

    /// <summary>Falls linearly to silence at the maximum distance.</summary>
    Linear,
}

public enum VelocityUpdateMode { Auto, Fixed, Dynamic }

/// <summary>Plays clips from the position of its object, or equally loud everywhere.</summary>
public sealed class AudioSource : Component
{
    private Voice? _voice;
    private int _position;

    [Authored(Optional = true)] public Clip? Clip { get; set; }
    [Authored] public bool PlayOnAwake { get; set; }
    [Authored] public bool Loop { get; set; }
    [Authored] public bool Mute { get; set; }
    [Authored] public float Volume { get; set; } = 1;

    /// <summary>-3 to 3; below 0 the clip runs backwards.</summary>
    [Authored]
    public float Pitch
    {
        get;
        set => field = Math.Clamp(value, -3, 3);
    } = 1;

    /// <summary>-1 left, 1 right.</summary>
    [Authored] public float PanStereo { get; set; }

    /// <summary>0: the same everywhere. 1: from the object's position.</summary>
    [Authored] public float SpatialBlend { get; set; }
    [Authored] public float MinDistance { get; set; } = 1;
    [Authored] public float MaxDistance { get; set; } = 500;
    [Authored] public RolloffMode RolloffMode { get; set; }

    /// <summary>Name of the bus that carries its clip; null for the effects.</summary>
    [Authored(Optional = true)] public string? Bus { get; set; }

    // Stored so that a copy of the settings is complete; the mixer does not use them.
    [Authored] public int Priority { get; set; } = 128;
    [Authored] public float DopplerLevel { get; set; } = 1;
    [Authored] public float Spread { get; set; }
    [Authored] public VelocityUpdateMode VelocityUpdateMode { get; set; }
    [Authored] public bool BypassEffects { get; set; }
    [Authored] public bool BypassListenerEffects { get; set; }
    [Authored] public bool BypassReverbZones { get; set; }
    [Authored] public bool IgnoreListenerPause { get; set; }
    [Authored] public bool IgnoreListenerVolume { get; set; }

    public bool IsPlaying => _voice is { IsOver: false, IsStopping: false };

    /// <summary>Position in the clip, in seconds. If it is set before playing, the clip begins there.</summary>
    public float Time
    {
        get => (float)TimeSamples / Mixer.SampleRate;
        set => TimeSamples = (int)(value * Mixer.SampleRate);
    }

    public int TimeSamples
    {
        get => IsPlaying ? ((ClipSignal)_voice!.Signal).Position : _position;
        set
        {
            _position = value;
            if (IsPlaying) ((ClipSignal)_voice!.Signal).Position = value;
        }
    }

    public void Play() => PlayDelayed(0);

    public void PlayDelayed(float seconds)
    {
        Stop();
        if (Clip is not { } clip || !IsActiveAndEnabled || Playback.Mixer is not { } mixer) return;
        _voice = new(new ClipSignal(clip, Loop) { Position = _position }, mixer.Mixdown.Find(Bus));
        _voice.Delay(seconds);
        UpdateVoice();
        mixer.Play(_voice);
    }

    /// <summary>Plays a clip to its end, in addition to what is playing already.</summary>
    public void PlayOneShot(Clip? clip, float volume = 1)
    {
        if (clip is not null && IsActiveAndEnabled && !Mute) Playback.PlayOnce(clip, this, volume * Volume, Pitch);
    }

    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
    }

    /// <summary>Sets a voice's volume and side for the object's position.</summary>
    internal void Place(Voice voice, float volume)
    {
        var (pan, distance) = SpatialBlend > 0 ? AudioListener.Hear(Transform.Position) : (0, 0);
        voice.Gain = volume * (1 + SpatialBlend * (Falloff(distance) - 1));
        voice.Pan = Math.Clamp(PanStereo + SpatialBlend * pan, -1, 1);
    }

    protected internal override void OnEnable()
    {
        if (PlayOnAwake) Play();
    }

    protected internal override void LateUpdate()
    {
        if (IsPlaying) UpdateVoice();
    }

    protected internal override void OnDisable() => Stop();

    private void UpdateVoice()
    {
        var signal = (ClipSignal)_voice!.Signal;
        (signal.Loop, signal.IsBackwards) = (Loop, Pitch < 0);
        _voice.Pitch = Math.Abs(Pitch);
        Place(_voice, Mute ? 0 : Volume);
    }

    private float Falloff(float distance) =>
        distance <= MinDistance ? 1
        : RolloffMode == RolloffMode.Logarithmic ? MinDistance / Math.Min(distance, MaxDistance)
        : 1 - Maths.InverseLerp(MinDistance, MaxDistance, distance);
}
