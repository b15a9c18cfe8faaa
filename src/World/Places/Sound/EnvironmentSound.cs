using QVX.Sound.Synthesis;
using Vantra;
using Vantra.Audio;
using Vyro;

namespace QVX.Sound;

/// <summary>
/// A sound source beside the strip. It is not positioned in space: volume and pitch follow the speed of the player's car and its distance
/// along the strip.
/// </summary>
public sealed class EnvironmentSound : Component
{
    private const double PitchSeconds = 1, VolumeSeconds = .2;

    private AudioSource? _source;
    private VYROCar? _playerCar;
    private Task? _clipsTask;
    private float _currentDistance;
    private bool _wasPlaying;

    [Authored(Optional = true)] public Clip? Sound { get; init; }

    /// <summary>Replaces <see cref="Sound"/> with a different clip each time.</summary>
    [Authored(Optional = true)] public ClipSet? Sounds { get; init; }

    /// <summary>Metres within which the source starts, and beyond which a looping one stops; the unit of <see cref="VolumeByDistance"/>.</summary>
    [Authored] public float Distance { get; init; } = 3;
    [Authored] public bool Loop { get; init; }

    /// <summary>Whether the source stays silent after it has played once.</summary>
    [Authored] public bool PlayOnce { get; init; } = true;
    [Authored] public bool IgnoreReverbZones { get; init; }

    /// <summary>Whether the source is silent while the car is within <see cref="OvertakeTriggerRange"/>.</summary>
    [Authored] public bool TriggeredByOvertaking { get; init; }
    [Authored] public float OvertakeTriggerRange { get; init; } = 10;

    /// <summary>Volume by the car's speed in km/h.</summary>
    [Authored] public Curve VolumeBySpeed { get; init; } = new([]);
    /// <summary>Pitch by the car's speed in km/h.</summary>
    [Authored] public Curve PitchBySpeed { get; init; } = new([]);
    [Authored] public Curve VolumeByDistance { get; init; } = Curve.Constant(1);

    /// <param name="opponent">Null in a race without an opponent.</param>
    public void SetPlayers(VYROCar player, VYROCar? opponent) => _playerCar = player;

    /// <summary>Starts the sound once the player's car is near.</summary>
    public void CheckStartPlaying()
    {
        if (_currentDistance <= Distance && _source is { IsPlaying: false } && _clipsTask is null or { IsCompletedSuccessfully: true }) Play();
    }

    public void Play()
    {
        if (_source is null || _wasPlaying && PlayOnce) return;
        if (Sounds is not null) _source.Clip = Sounds.Next();
        _source.Play();
        _wasPlaying = true;
    }

    protected override void OnWake()
    {
        _source = Object.Add<AudioSource>();
        if (!SoundSettings.Current.IsSoundEnabled) return;
        _source.Clip = Sound;
        _source.Loop = Loop;
        _source.MinDistance = Distance;
        _source.BypassReverbZones = IgnoreReverbZones;
        _source.Volume = 0;
        _source.Bus = GameMix.Ambience;
        if (Sounds is { } sounds) _clipsTask = Task.Run(() => _ = sounds.Clips);
        StartRoutine(Every(PitchSeconds, SetPitch));
        StartRoutine(Every(VolumeSeconds, SetVolume));
    }

    protected override void Update()
    {
        if (!_playerCar.Exists() || !SoundSettings.Current.IsSoundEnabled || _source is not { Enabled: true } source) return;
        _currentDistance = Math.Abs(_playerCar.Transform.Position.X - Transform.Position.X);
        if (Loop && _currentDistance > Distance) source.Stop();
        else CheckStartPlaying();
    }

    private IEnumerator<Wait> Every(double seconds, Action action)
    {
        while (true)
        {
            if (_source is { IsPlaying: true } && _playerCar.Exists()) action();
            yield return Wait.Seconds(seconds);
        }
    }

    private void SetPitch() => _source!.Pitch = Math.Max(PitchBySpeed.Evaluate(_playerCar!.SpeedKmh), 0);

    private void SetVolume()
    {
        var isPassing = TriggeredByOvertaking && _currentDistance <= OvertakeTriggerRange;
        _source!.Volume = isPassing ? 0 : VolumeBySpeed.Evaluate(_playerCar!.SpeedKmh) * VolumeByDistance.Evaluate(_currentDistance / Distance);
    }
}
