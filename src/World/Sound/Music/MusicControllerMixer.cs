using QVX.Race;
using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>
/// Plays the music, the ambience of each location, and the cues of a race. There is one instance, which outlives all scenes; none of its
/// sounds is positioned in space.
/// </summary>
public sealed class MusicControllerMixer : Component
{
    public const string SwitchWinLoseGroup = "ui_race_annoncement";
    public const string SwitchWin = "swch_ui_race_annoncement_win", SwitchLose = "swch_ui_race_annoncement_lose";
    public const string StateWeatherGroup = "Weather", StateWeatherWet = "stt_weather_rain", StateWeatherSun = "stt_weather_sun";
    public const string StateEngineGroup = "Gearshift_slow_mo";
    public const string StateEngineNormal = "stt_gearshift_slow_mo_OFF", StateEngineSlowed = "stt_gearshift_slow_mo_ON";
    public const string GearSoundGroup = "vehicles_foley_gearshift_states";
    public const string EarlyLateShift = "early_late_shift", GoodShift = "good_shift", PerfectShift = "perfect_shift";

    /// <summary>Early and late share a cue, but a late shift grinds.</summary>
    internal const string OverRevGroup = "over_rev", OverRev = "over";

    private float _timeScale = 1;

    public enum MusicEnv { Unknown = 0, Main = 1, Garage = 2, CarDealer = 3, Race = 4 }
    public enum AmbientSound { Unknown = 0, CountRegular = 1, CountStart = 2, Finish = 3 }
    public enum GearSound { Unknown = 0, EarlyLateShift = 1, GoodShift = 2, PerfectShift = 3 }

    /// <param name="Clip">Name of a sound event.</param>
    public sealed record MusicEvent(MusicEnv Environment, string? Clip);
    public sealed record AmbientSoundEvent(AmbientSound Ambient, string? Clip);
    public sealed record GearSoundEvent(GearSound Gear, string? Clip);

    /// <summary>Null before the start scene has created it, and in a game without sound.</summary>
    public static MusicControllerMixer? Instance
    {
        get => GameLoop.Current.Part<Living>().Controller;
        private set => GameLoop.Current.Part<Living>().Controller = value;
    }

    private sealed class Living
    {
        public MusicControllerMixer? Controller { get; set; }
    }

    [Authored] public List<SoundBank> Banks { get; init; } = [];
    [Authored] public MusicEvents EnvironmentEvents { get; init; } = new();
    [Authored] public MusicEvents MusicEvents { get; init; } = new();
    [Authored] public List<AmbientSoundEvent> AmbientEvents { get; init; } = [];
    [Authored] public List<GearSoundEvent> GearEvents { get; init; } = [];
    [Authored] public required string MusicVolumeParameter { get; init; }
    [Authored] public required string SfxVolumeParameter { get; init; }

    public void SetMusicVolume(float volume) => SoundEvents.SetParameter(MusicVolumeParameter, volume);
    public void SetSfxVolume(float volume) => SoundEvents.SetParameter(SfxVolumeParameter, volume);

    public void PlayGarageMusic() => MusicEvents.Play(MusicEnv.Garage, this);
    public void PlayRaceMusic() => MusicEvents.Play(MusicEnv.Race, this);
    public void PlayEnvironment(MusicEnv environment) => EnvironmentEvents.PlayOnce(environment, this);
    public void PlayAmbient(AmbientSound ambient) => Play(AmbientEvents.Find(e => e.Ambient == ambient)?.Clip);
    public void PlayGear(GearSound gear) => Play(GearEvents.Find(e => e.Gear == gear)?.Clip);

    public void PlayWinLose(bool isWin)
    {
        SoundEvents.SetSwitch(SwitchWinLoseGroup, isWin ? SwitchWin : SwitchLose, Object);
        PlayAmbient(AmbientSound.Finish);
    }

    public void PlayGearSound(Grade grade)
    {
        var (state, cue) = grade switch
        {
            Grade.EARLY or Grade.OVERREV => (EarlyLateShift, GearSound.EarlyLateShift),
            Grade.GOOD => (GoodShift, GearSound.GoodShift),
            Grade.PERFECT => (PerfectShift, GearSound.PerfectShift),
            _ => (EarlyLateShift, GearSound.Unknown),
        };
        SoundEvents.SetSwitch(GearSoundGroup, state, Object);
        SoundEvents.SetSwitch(OverRevGroup, grade == Grade.OVERREV ? OverRev : "", Object);
        PlayGear(cue);
    }

    public void SelectWeather(bool isWet) => SoundEvents.SetState(StateWeatherGroup, isWet ? StateWeatherWet : StateWeatherSun);
    public void SetEngineSlowDown(bool isSlowed) => SoundEvents.SetState(StateEngineGroup, isSlowed ? StateEngineSlowed : StateEngineNormal);

    public void Play(string? sound) => SoundEvents.Post(sound, Object);
    public void Play(MusicEvent? music) => Play(music?.Clip);

    public void Stop(string? sound)
    {
        if (MixerHelper.IsPlaying(sound, Object)) SoundEvents.Stop(sound, Object);
    }

    public void Stop(MusicEvent? music) => Stop(music?.Clip);

    public void StopAll()
    {
        EnvironmentEvents.Stop(this);
        MusicEvents.Stop(this);
    }

    protected override void OnWake()
    {
        if (Instance.Exists())
        {
            DestroyNow();
            return;
        }
        Instance = this;
        foreach (var bank in Banks) bank.Load();
        MusicEvents.PlayOnce(MusicEnv.Main, this);
    }

    /// <summary>Passes the time scale on, because engines slow down with the game.</summary>
    protected override void LateUpdate()
    {
        if (_timeScale == GameTime.Scale) return;
        _timeScale = GameTime.Scale;
        SoundEvents.SetParameter(SoundParameters.TimeScale, _timeScale);
    }

    protected override void OnDestroy()
    {
        if (Instance != this) return;
        Instance = null;
        foreach (var bank in Banks) bank.Unload();
    }
}
