using QVX.Race;
using Vantra;
using Vantra.Audio;
using Vyro;

namespace QVX.Sound;

/// <summary>
/// A car's sound from recordings: engine loops for ranges of revs, and single sounds on top. Races
/// use <see cref="CarSoundMixer"/>; this one is for an engine that is started, revved and stopped on a platform.
/// </summary>
public sealed class CarSound : Component
{
    private const string Starter = "StarterSound", GearFx = "GearSoundFX", Engine = "EngineSound_", Tyre = "TyreSound", Gear = "GearSound",
        Turbo = "TurboSound", TurboBlow = "TurboBlowSound", NitroStart = "NitroStartSound", Nitro = "NitroSound", NitroStop = "NitroStopSound";

    private const float TurboSpeedKmh = 10, DriftVolume = .8f;

    private readonly Dictionary<string, AudioSourceExt> _sources = [];
    private SceneObject? _sourcesRoot;
    private CarRpmInterpolator? _rpmInterpolator;
    private VYROCar _vyro = null!;
    private Mode _mode;
    private bool _isInit, _isSoundMuted;
    private float _fadeVolume, _blowOffPrev, _nitroElapsed, _masterVolume = 1;

    public enum Mode { DragRace = 0, Garage = 1, DriftRace = 2 }

    /// <summary>Clips and settings for the audio sources of one type.</summary>
    [Authored]
    public sealed class Kind
    {
        public List<Clip> Clips { get; init; } = [];
        public AudioSource? Settings { get; init; }
    }

    [Authored] public Kind StarterSound { get; init; } = new();
    [Authored] public Kind GearSounds { get; init; } = new();
    [Authored] public Kind GearFxSounds { get; init; } = new();
    [Authored] public Kind TyreSound { get; init; } = new();
    [Authored] public Kind TurboSound { get; init; } = new();
    [Authored] public Kind TurboBlowSounds { get; init; } = new();
    [Authored] public Kind NitroStartSounds { get; init; } = new();
    [Authored] public Kind NitroSounds { get; init; } = new();
    [Authored] public Kind NitroStopSounds { get; init; } = new();
    [Authored(Optional = true)] public AudioSource? EngineSettings { get; init; }
    [Authored] public List<RangeRPM> Ranges { get; init; } = [];

    /// <summary>Pitch of the nitro loop over time, in seconds since the nitro was activated.</summary>
    [Authored(Optional = true)] public Curve? NitroPitchCurve { get; init; }

    /// <summary>How much the volume decreases per second while <see cref="FadeIn"/> is set.</summary>
    [Authored] public float FadeStep { get; init; } = .5f;
    [Authored] public float OpponentVolumeKoef { get; init; } = .45f;

    /// <summary>Seconds of silence before the engine fades in.</summary>
    [Authored] public float FadeVolumeDelay { get; init; } = .5f;

    /// <summary>Whether the sound is fading out.</summary>
    public bool FadeIn { get; set; }

    public bool IsOpponent { get; set; }
    public bool IsGarageMode => _mode == Mode.Garage;
    public bool IsDriftMode => _mode == Mode.DriftRace;
    public float StarterSoundLength => StarterSound.Clips is [var clip, ..] ? clip.Seconds : 0;

    /// <summary>Slow motion lowers the pitch of all sounds.</summary>
    public static float PitchModifier => GameTime.Scale < 1 ? GameTime.Scale * GameTime.Scale : 1;

    private float EffectVolume => IsDriftMode ? DriftVolume : 1;
    private bool IsHeard => _isInit && Enabled && _sources.Count > 0 && !_isSoundMuted;

    public void Init(float revLimiter, Mode mode)
    {
        if (_isInit) return;
        _isInit = true;
        _mode = mode;
        _masterVolume = 1;
        Enabled = SoundSettings.Current.IsSoundEnabled;
        _rpmInterpolator = Get<CarRpmInterpolator>();
        _vyro = Get<VYROCar>()!;
        Create(Starter, StarterSound);
        Create(GearFx, GearFxSounds);
        for (var i = 0; i < Ranges.Count; i++)
        {
            var range = Ranges[i];
            var source = Create(Engine + i, new() { Clips = range.SoundClip is { } clip ? [clip] : [], Settings = EngineSettings }, loop: true).Source;
            (range.SoundSource, source.Volume, source.Mute) = (source, 0, true);
            source.Play();
        }
        CoverRevLimiter(revLimiter);
        if (IsGarageMode) return;
        if (IsOpponent) _masterVolume = OpponentVolumeKoef;
        Create(Tyre, TyreSound, loop: true);
        Create(Gear, GearSounds);
        Create(Turbo, TurboSound, loop: true);
        Create(TurboBlow, TurboBlowSounds);
        Create(NitroStart, NitroStartSounds);
        Create(Nitro, NitroSounds, loop: true);
        Create(NitroStop, NitroStopSounds);
    }

    public bool IsStartSoundPlaying() => _sources.GetValueOrDefault(Starter) is { IsPlaying: true };
    public void EngineSound2D() => SetSpatialBlend(0);
    public void EngineSound3D() => SetSpatialBlend(1);

    public void PlayGarageSound(bool play)
    {
        if (!SoundSettings.Current.IsSoundEnabled) return;
        if (play) Enabled = true;
        if (play) _sources.GetValueOrDefault(Starter)?.PlayRandom();
        foreach (var range in Ranges)
        {
            if (range.SoundSource is not { } source) continue;
            if (play)
            {
                source.Play();
                continue;
            }
            (source.Volume, source.Mute) = (0, true);
            source.Stop();
        }
        if (!play) Enabled = false;
    }

    /// <summary>Updates the engine sound. Call once per frame. Returns false while the car is silent.</summary>
    public bool LateTickBase()
    {
        if (!IsHeard) return false;
        if (FadeIn) _masterVolume = Math.Max(0, _masterVolume - FadeStep * GameTime.Delta);
        foreach (var source in _sources.Values) source.Pitch = source.BasePitch * PitchModifier;
        if (IsStartSoundPlaying() || !_vyro.IsEngineWorks && _fadeVolume > 0)
        {
            _fadeVolume = -FadeVolumeDelay;
            foreach (var range in Ranges) range.SoundSource!.Volume = 0;
            return true;
        }
        _fadeVolume = Math.Clamp(_fadeVolume + GameTime.Delta, 0, 1);
        var volume = (EngineSettings?.Volume ?? 1) * _masterVolume * _fadeVolume;
        foreach (var range in Ranges) BlendSounds(_rpmInterpolator?.Rpm ?? _vyro.Rpm, _vyro.Load, volume, range);
        return true;
    }

    public void LateTickFull(bool nitroActive)
    {
        if (!LateTickBase() || IsGarageMode) return;
        TickTyres(_sources[Tyre]);
        TickTurbo(_sources[Turbo], _sources[TurboBlow]);
        TickNitro(nitroActive, _sources[Nitro]);
    }

    public void PlayGearSound()
    {
        if (!IsHeard) return;
        if (!IsOpponent) _sources.GetValueOrDefault(Gear)?.PlayRandom();
        if (_vyro.EngineTurboCharged || _sources.GetValueOrDefault(TurboBlow) is not { IsPlaying: false } blow) return;
        blow.Source.Volume = EffectVolume;
        blow.PlayRandom();
    }

    public void PlayGearFxSound()
    {
        if (!Enabled || IsOpponent && !IsGarageMode || !_sources.TryGetValue(GearFx, out var source)) return;
        source.Source.Volume = EffectVolume;
        source.PlayRandom();
    }

    public void MuteSoundsImmediately()
    {
        _isSoundMuted = true;
        foreach (var source in _sources.Values) source.Source.Volume = 0;
    }

    /// <summary>Restores the volume of single sounds. Loops get theirs at the next tick.</summary>
    public void UnMuteSoundImmediately()
    {
        _isSoundMuted = false;
        foreach (var source in _sources.Values)
            if (!source.Source.Loop) source.Source.Volume = source.BaseVolume;
    }

    public void MuteSoundForSeconds(float seconds)
    {
        if (!SoundSettings.Current.IsSoundEnabled || _isSoundMuted) return;
        MuteSoundsImmediately();
        StartRoutine(Unmute());

        IEnumerator<Wait> Unmute()
        {
            yield return Wait.Seconds(seconds);
            UnMuteSoundImmediately();
        }
    }

    protected override void OnDestroy()
    {
        if (_sourcesRoot.Exists()) _sourcesRoot.DestroyNow();
    }

    private static void BlendSounds(float rpm, float load, float totalVolume, RangeRPM range)
    {
        var source = range.SoundSource!;
        var blend = range.Blend(rpm, load);
        (source.Volume, source.Mute) = (blend?.Volume * totalVolume ?? 0, blend is null);
        if (blend is { } heard) source.Pitch = heard.Pitch * PitchModifier;
    }

    private void TickTyres(AudioSourceExt tyre)
    {
        var skid = Math.Max(_vyro.GetWheel(WheelIndex.FrontLeft).GetSkidVolume(), _vyro.GetWheel(WheelIndex.RearLeft).GetSkidVolume());
        tyre.BaseVolume = skid;
        tyre.Source.Volume = _masterVolume * skid * EffectVolume;
        if (tyre.Source.Volume > 0 && !tyre.IsPlaying) tyre.PlayRandom();
        else if (tyre.Source.Volume <= 0 && tyre.IsPlaying) tyre.Stop();
    }

    private void TickTurbo(AudioSourceExt turbo, AudioSourceExt blow)
    {
        turbo.Source.Volume = 0;
        if (!_vyro.EngineTurboCharged || _vyro.SpeedKmh <= TurboSpeedKmh)
        {
            if (turbo.IsPlaying) turbo.Stop();
            return;
        }
        _vyro.GetEngineTurboParams(out _, out var pressure, out var blowOff);
        turbo.Source.Volume = turbo.BaseVolume * Math.Min(5 * pressure, 1) * .7f;
        turbo.Pitch = (7 * pressure + .2f) * PitchModifier;
        if (!turbo.IsPlaying) turbo.PlayRandom();
        if (blowOff > _blowOffPrev && !blow.IsPlaying && _vyro.Accelerate > 0) blow.PlayRandom();
        _blowOffPrev = blowOff;
    }

    private void TickNitro(bool isActive, AudioSourceExt nitro)
    {
        if (isActive)
        {
            _nitroElapsed += GameTime.Delta;
            if (!nitro.IsPlaying)
            {
                _sources[NitroStart].PlayRandom();
                nitro.PlayRandom();
            }
            nitro.Source.Volume = nitro.BaseVolume;
            nitro.Pitch = (NitroPitchCurve?.Evaluate(_nitroElapsed) ?? nitro.BasePitch) * PitchModifier;
            return;
        }
        _nitroElapsed = 0;
        if (!nitro.IsPlaying) return;
        _sources[NitroStart].Stop();
        nitro.Stop();
        _sources[NitroStop].PlayRandom();
    }

    private AudioSourceExt Create(string name, Kind kind, bool loop = false)
    {
        if (_sourcesRoot is null) Object.Add(_sourcesRoot = new("Sounds"));
        if (kind.Clips.Count == 0) Log.Warning($"Not found audio clip for object '{name}' in car {Object.Name}");
        var source = new AudioSource { MinDistance = 10, MaxDistance = 50 };
        _sourcesRoot.Add(new SceneObject(name) { source });
        kind.Settings?.CopyTo(source);
        (source.Clip, source.Loop, source.DopplerLevel, source.VelocityUpdateMode) =
            (kind.Clips.FirstOrDefault(), loop, IsDriftMode ? 0 : 1, VelocityUpdateMode.Dynamic);
        Log.Assert(!_sources.ContainsKey(name), $"{Object.Name} has two sounds with the name {name}.");
        return _sources[name] = new(source, kind.Clips);
    }

    /// <summary>Extends the last recording to the rev limiter of an engine that revs higher than recorded.</summary>
    private void CoverRevLimiter(float revLimiter)
    {
        if (Ranges is not [.., { CurvePoints: [.., var last] } range]) return;
        if (range.Blend(revLimiter, 0) is null && last.Rpm <= revLimiter) last.Rpm = revLimiter + 1;
        Log.Assert(range.Blend(revLimiter, 0) is not null, $"{Object.Name} has no engine sound at its rev limiter.");
    }

    private void SetSpatialBlend(float blend)
    {
        foreach (var range in Ranges) range.SoundSource!.SpatialBlend = blend;
    }
}
