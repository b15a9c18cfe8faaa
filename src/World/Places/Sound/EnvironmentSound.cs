using QVX.Sound.Synthesis;
using Vantra;
using Vantra.Audio;
using Vyro;

namespace QVX.Sound;

/// <summary>
/// A source beside the strip. It is heard flat: how loud and how high, follows from the player's speed and from how far
/// along the strip the car is away.
/// </summary>
public sealed class EnvironmentSound : Component
{
    private const double PitchSeconds = 1, VolumeSeconds = .2;

    private AudioSource? _source;
    private VYROCar? _playerCar;
    private Task? _recordings;
    private float _currentDistance;
    private bool _wasPlaying;

    [Authored(Optional = true)] public Clip? Sound { get; init; }

    /// <summary>Instead of one clip: another one each time.</summary>
    [Authored(Optional = true)] public ClipSet? Sounds { get; init; }

    /// <summary>Metres to which a looping source is heard; the unit of <see cref="VolumeByDistance"/>.</summary>
    [Authored] public float Distance { get; init; } = 3;
    [Authored] public bool Loop { get; init; }

    /// <summary>Once it has ended it stays silent.</summary>
    [Authored] public bool PlayOnce { get; init; } = true;
    [Authored] public bool IgnoreReverbZones { get; init; }

    /// <summary>Silent while the car is within <see cref="OvertakeTriggerRange"/>.</summary>
    [Authored] public bool TriggeredByOvertaking { get; init; }
    [Authored] public float OvertakeTriggerRange { get; init; } = 10;

    /// <summary>Over km/h.</summary>
    [Authored] public Curve VolumeBySpeed { get; init; } = new([]);
    [Authored] public Curve PitchBySpeed { get; init; } = new([]);
    [Authored] public Curve VolumeByDistance { get; init; } = Curve.Constant(1);

    /// <param name="opponent">None for a race alone.</param>
    public void SetPlayers(VYROCar player, VYROCar? opponent) => _playerCar = player;

    /// <summary>It begins when the player's car comes near.</summary>
    public void CheckStartPlaying()
    {
        if (_currentDistance <= Distance && _source is { IsPlaying: false } && _recordings is null or { IsCompletedSuccessfully: true }) Play();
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
        if (Sounds is { } sounds) _recordings = Task.Run(() => _ = sounds.Clips);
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
