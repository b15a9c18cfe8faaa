using Q2Z.Extensions;
using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>
/// Plays a scene's music. Continues after the scene is unloaded until other music replaces it; if the next scene has the same
/// music, it continues without a break.
/// </summary>
public sealed class MusicController : Component
{
    private AudioSource? _music;
    private AudioListener? _listener;
    private float _maxVolume = 1;
    private bool _destroyInFade;

    /// <summary>Survives scene changes, so that the start points of a clip keep alternating.</summary>
    private sealed class MusicControllerUtil
    {
        public Dictionary<string, StartPointsHistory> PlayedBefore { get; } = [];
    }

    [Authored] public List<string> MusicClipsNames { get; init; } = [];

    /// <summary>Address of the clip below "Music/". If empty, a random one of <see cref="MusicClipsNames"/> is chosen.</summary>
    [Authored] public string MusicClipName { get; set; } = "";

    /// <summary>Volume change per second of real time.</summary>
    [Authored] public float FadeOutStep { get; init; } = 1;
    [Authored] public float FadeInStep { get; init; } = 10;
    [Authored] public float Volume { get; init; } = 1;
    [Authored] public float Delay { get; init; }

    /// <summary>Positions in the clip at which it may start, in seconds.</summary>
    [Authored] public List<float> AllowStartPoints { get; init; } = [];
    [Authored] public bool AlwaysPlayFromStartOnFirstLoad { get; init; }
    [Authored] public bool CreateAudioListener { get; init; } = true;
    [Authored] public bool PlayOnAwake { get; init; }

    /// <summary>Whether the music fades out. Setting it back to false fades the music in again.</summary>
    public bool Fading { get; set; }

    public void MuteMusic(bool mute) => Fading = mute;

    public void Init()
    {
        if (_music is { IsPlaying: true }) return;
        var track = new SceneObject("track");
        Object.Add(track);
        _music = track.Add<AudioSource>();
        Get<AudioSource>()?.CopyTo(_music);
        _music.Loop = true;
        _music.Priority = 0;
        _music.Volume = Volume;
        _music.SpatialBlend = 0;
        _music.PlayOnAwake = false;
        _music.IgnoreListenerPause = true;
        _music.Bus = GameMix.MusicBus;
        if (MusicClipName == "" && MusicClipsNames.Count > 0) MusicClipName = MusicClipsNames.Random()!;
        if (MusicClipName != "") _music.Clip = Assets.Load<Clip>("Music/" + MusicClipName);
        if (CheckPlaying())
        {
            if (_listener is not null) _listener.Enabled = false;
            Object.DestroyNow();
            return;
        }
        StartMusic();
    }

    public void SetVolume(float volume)
    {
        _maxVolume = volume;
        if (_music is not null) _music.Volume = Math.Min(_music.Volume, volume);
    }

    /// <summary>Fades out, then destroys the object.</summary>
    public void FadeInAndDestroy()
    {
        if (_music?.Clip is null) Object.DestroyNow();
        else _destroyInFade = Fading = true;
    }

    protected override void OnWake()
    {
        if (PlayOnAwake) Init();
    }

    protected override void Update()
    {
        if (_music is not { } music) return;
        music.Mute = !SoundSettings.Current.IsMusicEnabled;
        if (!music.IsPlaying && !music.Mute) music.Play();
        if (!Fading)
        {
            if (music.Volume < _maxVolume) music.Volume = Math.Min(_maxVolume, music.Volume + FadeInStep * GameTime.UnscaledDelta);
            return;
        }
        music.Volume = Math.Max(0, music.Volume - FadeOutStep * GameTime.UnscaledDelta);
        if (_destroyInFade && music.Volume <= 0) Object.DestroyNow();
    }

    /// <summary>Returns whether the same music is already playing. Fades out any other.</summary>
    private bool CheckPlaying()
    {
        if (_music!.Clip is null) return Fading;
        foreach (var other in Scenes.FindAll<MusicController>().Where(other => other != this).ToArray())
        {
            var isSame = other._music?.Clip?.Name == _music.Clip.Name;
            if (isSame && !other.Fading) return true;
            if (isSame) continue;
            if (other._listener is { } listener)
            {
                listener.DestroyNow();
                other._listener = null;
            }
            other.FadeInAndDestroy();
        }
        return Fading;
    }

    private void StartMusic()
    {
        if (CreateAudioListener && Scenes.Find<AudioListener>() is not { Enabled: true })
        {
            _listener = Object.GetOrAdd<AudioListener>();
            _listener.Enabled = true;
        }
        _music!.Volume = 0;
        if (_music.Clip is not null) _music.Time = StartPoint();
        _music.PlayDelayed(Delay);
        Scenes.Persistent.Add(Object);
    }

    private float StartPoint()
    {
        if (AllowStartPoints.Count == 0) return 0;
        var playedBefore = DependencyInjector.Resolve<MusicControllerUtil>().PlayedBefore;
        var isFirst = !playedBefore.TryGetValue(MusicClipName, out var history);
        if (isFirst) playedBefore.Add(MusicClipName, history = new(AllowStartPoints.Count));
        return AllowStartPoints[isFirst && AlwaysPlayFromStartOnFirstLoad ? 0 : history!.NextIndex()];
    }
}
