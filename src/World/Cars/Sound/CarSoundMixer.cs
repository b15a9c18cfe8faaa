using QVX.Race;
using QVX.Sound.Synthesis;
using Vantra;
using Vantra.Audio;
using Vyro;

namespace QVX.Sound;

/// <summary>
/// Plays all sounds of a car in a race: starts them at the right moments and updates their parameters every frame. No event is posted
/// twice for the same change.
/// </summary>
public sealed class CarSoundMixer : Component
{
    private const float MaxRpm = 10000, MaxSpeedKmh = 200;
    private const int MaxGear = 6, SkidFadeMilliseconds = 300, EngineFadeMilliseconds = 600;

    /// <summary>
    /// Engine load while the clutch is open, and until the engine has caught up in the next gear. With little or no load it would be
    /// inaudible for a third of a second in every shift.
    /// </summary>
    private const float LoadInShifts = .7f;

    /// <summary>Engines reach their full output long before the physics reports full load.</summary>
    private const float LoadGain = 1.25f;

    private readonly HashSet<CarSoundTypes> _missing = [];
    private bool _init, _wasShifting, _tyreSoundEnable, _isOpponent, _isNitroOn;
    private float _blowOffPrev;
    private CarSoundTypes _engineSoundType = CarSoundTypes.EngineSound;
    private CarRpmInterpolator? _rpmInterpolator;
    private VYROCar _vyro = null!;

    [Authored] public required SoundBank SoundBank { get; init; }
    [Authored] public required CarSoundMixerInfo BaseInfo { get; init; }

    /// <summary>Sounds of this car only; they take precedence over those of all cars.</summary>
    [Authored] public CarSoundDescr[] SpecificSounds { get; init; } = [];

    public Dictionary<CarSoundTypes, MixerSound> Sounds { get; } = new(32);

    /// <summary>Called once, when the car is built.</summary>
    public void Init()
    {
        if (_init) return;
        _init = true;
        Enabled = SoundSettings.Current.IsSoundEnabled;
        _rpmInterpolator = Get<CarRpmInterpolator>();
        _vyro = Get<VYROCar>()!;
        SoundBank.Load();
        CarBank.Common.Load();
        var root = new SceneObject("Sounds");
        Object.Add(root);
        foreach (var description in SpecificSounds.Concat(BaseInfo.CarSoundDescriptions))
        {
            if (Sounds.ContainsKey(description.Type)) continue;
            var emitter = new SceneObject(description.Type.ToString());
            root.Add(emitter);
            Sounds.Add(description.Type, new(description, emitter));
        }
    }

    public void StartEngine(bool opponent)
    {
        _isOpponent = opponent;
        if (opponent) _engineSoundType = CarSoundTypes.EngineSoundOpponent;
        StartEngineSounds();
    }

    public void OnEngineStarted() => StartEngineSounds();

    /// <summary>Fades out the engine at its current revs, even if the car has already stopped, and with it the nitro and the tyres.</summary>
    public void StopEngineSounds()
    {
        Enabled = false;
        foreach (var sound in Sounds.Values) sound.Stop(EngineFadeMilliseconds);
    }

    public void PlayGarageSound(bool play)
    {
        if (!SoundSettings.Current.IsSoundEnabled) return;
        Enabled = play;
        if (play) Find(_engineSoundType)?.Play();
        else Find(_engineSoundType)?.Stop(0);
    }

    /// <summary>Stops all sounds at once, because the scene is about to be unloaded.</summary>
    public void MuteSoundsImmediately()
    {
        foreach (var sound in Sounds.Values) sound.Stop(0);
    }

    /// <returns>Whether the car can be heard.</returns>
    public bool LateTickBase()
    {
        if (!_init || !Enabled || Sounds.Count == 0) return false;
        if (Find(_engineSoundType) is { } engine)
        {
            engine.SetParameterValue0(Math.Clamp(_rpmInterpolator?.Rpm ?? _vyro.Rpm, 0, MaxRpm), false);
            engine.SetParameter(2, _vyro.IsShifting ? LoadInShifts : EngineLoad());
            engine.SetParameter(3, _vyro.EngineRevLimiter);
        }
        if (!_isOpponent) Find(CarSoundTypes.SpeedSound)?.SetParameterValue0(Math.Clamp(_vyro.SpeedKmh, 0, MaxSpeedKmh), false);
        return true;
    }

    /// <summary>Called once a frame in a race, after the car has moved.</summary>
    public void LateTickFull(bool nitroActive)
    {
        if (!LateTickBase()) return;
        TickGear();
        TickTyres();
        if (_vyro.EngineTurboCharged) TickTurbo();
        TickNitro(nitroActive);
    }

    public void TryPlayGearSelectorSound()
    {
        if (!_isOpponent && _init && Enabled) Find(CarSoundTypes.GearSound)?.Play();
    }

    protected override void OnDestroy()
    {
        if (!_init) return;
        foreach (var sound in Sounds.Values)
        {
            sound.Stop(0);
            sound.Go.DestroyNow();
        }
        SoundBank.Unload();
        CarBank.Common.Unload();
    }

    /// <summary>
    /// Returns the load for the engine's sound. At the limiter the physics drops the load for a while, but the sound must be that of a
    /// held throttle.
    /// </summary>
    private float EngineLoad()
    {
        var load = Math.Max(Math.Min(1, LoadGain * _vyro.Load), LoadInShifts * (float)_vyro.Accelerate);
        return _vyro.Rpm > EngineInput.LimiterShare * _vyro.EngineRevLimiter ? Math.Max(load, (float)_vyro.Accelerate) : load;
    }

    private void StartEngineSounds()
    {
        LateTickBase(); // sets the revs before the first sample
        Find(_engineSoundType)?.Play();
        if (!_isOpponent) Find(CarSoundTypes.SpeedSound)?.Play();
    }

    private void TickGear()
    {
        Find(_engineSoundType)?.SetParameter(1, Math.Clamp(_vyro.Gear, 1, MaxGear));
        if (_vyro.IsShifting && !_wasShifting) TryPlayGearSelectorSound();
        _wasShifting = _vyro.IsShifting;
    }

    private void TickTyres()
    {
        var skid = Math.Max(_vyro.GetWheel(WheelIndex.FrontLeft).GetSkidVolume(), _vyro.GetWheel(WheelIndex.RearLeft).GetSkidVolume());
        var isBurnout = _vyro.CommonCar.PhysCar.burnout;
        var isAllowed = isBurnout || _vyro is { Brake: < 1, Handbrake: < 1 };
        if (Find(CarSoundTypes.TyreSound) is { } tyre)
        {
            var isPlaying = tyre.IsPlaying;
            if (isPlaying || isAllowed && skid > 0) tyre.SetParameterValue01(skid, isBurnout ? 1 : 0, false);
            if (isAllowed && skid > 0 && !isPlaying)
            {
                _tyreSoundEnable = true;
                tyre.Play();
            }
            else if (skid <= 0 && isPlaying)
            {
                tyre.Stop(SkidFadeMilliseconds);
            }
        }
        if (_tyreSoundEnable && _vyro.Accelerate <= 0)
        {
            Find(CarSoundTypes.TyreSoundEnd)?.Play();
            _tyreSoundEnable = false;
        }
        else if (skid <= 0 && Find(CarSoundTypes.TyreSoundEnd) is { IsPlaying: true } end)
        {
            end.Stop(SkidFadeMilliseconds);
        }
    }

    /// <summary>Updates the turbo's pressure, which is part of the engine's sound, and plays the blow-off valve.</summary>
    private void TickTurbo()
    {
        _vyro.GetEngineTurboParams(out _, out var pressure, out var blowOff);
        Find(CarSoundTypes.TurboSound)?.SetParameterValue0(Math.Clamp(pressure, 0, 1), false);
        var letsOff = blowOff > _blowOffPrev && _vyro.Accelerate > 0 || _vyro.IsExhaustShooting;
        if (letsOff && Find(CarSoundTypes.TurboBlowSound) is { IsPlaying: false } blow) blow.Play();
        _blowOffPrev = blowOff;
    }

    /// <summary>Stores whether nitro was active in a field of its own: at time scale 0 no time passes from which it could be derived.</summary>
    private void TickNitro(bool isActive)
    {
        if (!isActive && !_isNitroOn) return;
        Find(CarSoundTypes.NitroSound)?.SetParameterValue0(_vyro.NitroProgress, false);
        if (isActive && !_isNitroOn) Find(CarSoundTypes.NitroSound)?.Play();
        if (!isActive) Find(CarSoundTypes.NitroStopSound)?.Play();
        _isNitroOn = isActive;
    }

    /// <summary>Returns the sound of a kind, or null if there is no description of it, which is logged once per car.</summary>
    private MixerSound? Find(CarSoundTypes type)
    {
        if (Sounds.TryGetValue(type, out var sound)) return sound;
        if (_init && _missing.Add(type)) Log.Warning($"{Object.Name} has no {type}.");
        return null;
    }
}
