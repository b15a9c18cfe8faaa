namespace QVX.Sound;

/// <summary>Names of the parameters that control sounds.</summary>
public static class SoundParameters
{
    // Parameters of a car.
    public const string Rpm = "rpm";
    public const string Gear = "gear";

    /// <summary>How hard the engine works, 0 to 1.</summary>
    public const string Load = "load";

    /// <summary>Engine speed at which the ignition is cut.</summary>
    public const string Limiter = "rev_limiter";
    public const string Turbo = "turbo_pressure";
    public const string Nitro = "nitro_progress";
    public const string Speed = "speed_kmh";
    public const string Skid = "skid";

    /// <summary>1 while the wheels spin on the spot.</summary>
    public const string Burnout = "burnout";

    // Global parameters.
    public const string MusicVolume = "music_volume";
    public const string EffectsVolume = "effects_volume";
    public const string Rain = "rain";
    public const string SlowMotion = "slow_motion";
    public const string TimeScale = "time_scale";

    /// <summary>1 indoors, 0 on the strip.</summary>
    public const string Indoors = "indoors";

    /// <summary>Intensity of the music at the starting line, 0 to 1; it grows as the race comes nearer.</summary>
    public const string Intensity = "heat";

    /// <summary>Share of the way to the finish that is covered, 0 to 1.</summary>
    public const string RaceProgress = "race_progress";
    public const string RaceGear = "race_gear";

    /// <summary>1 for the full music, 0 for pads and keys only.</summary>
    public const string Drums = "drums";
}

/// <summary>Values of <see cref="SoundParameters.Intensity"/>: before anything moves, in the burnout, and with the start lights on.</summary>
public static class RaceIntensity
{
    public const float Waiting = .2f, Burnout = .6f, Lights = 1;
}
