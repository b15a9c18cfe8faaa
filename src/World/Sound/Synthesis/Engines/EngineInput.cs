using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Smooths what an engine is told once a frame for its audio blocks; the steps between two frames would be audible as a buzz.</summary>
internal struct EngineInput(float idle, float limit)
{
    /// <summary>Share of the rev limit above which the ignition is cut; the revs settle a little below the limit.</summary>
    public const float LimiterShare = .987f;

    private const float RpmSeconds = .012f, LoadSeconds = .015f;
    private static readonly float RpmShare = Share(RpmSeconds), LoadShare = Share(LoadSeconds);

    private float _halfway = idle;
    private bool _hasRpm;

    /// <summary>Target values, set on the game's thread.</summary>
    public float TargetRpm = idle, TargetLoad, Boost, Gear = 2, Limit = limit;

    public float Rpm { get; private set; } = idle;
    public float Load { get; private set; }

    public void Set(string parameter, float value)
    {
        switch (parameter)
        {
            case SoundParameters.Rpm:
                TargetRpm = value;
                if (!_hasRpm) (_halfway, Rpm, _hasRpm) = (value, value, true);
                break;
            case SoundParameters.Load: TargetLoad = Math.Clamp(value, 0, 1); break;
            case SoundParameters.Gear: Gear = value; break;
            case SoundParameters.Limiter when value > 0: Limit = value; break;
            case SoundParameters.Turbo: Boost = Math.Clamp(value, 0, 1); break;
        }
    }

    public void Next()
    {
        _halfway += (TargetRpm - _halfway) * RpmShare;
        Rpm += (_halfway - Rpm) * RpmShare;
        Load += (TargetLoad - Load) * LoadShare;
    }

    private static float Share(float seconds) => 1 - MathF.Exp(-Mixer.BlockSeconds / seconds);
}
