namespace QVX.Sound;

/// <summary>Names of the values that sounds follow.</summary>
public static class SoundParameters
{
    // Of a car.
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

    /// <summary>The wheels spin on the spot.</summary>
    public const string Burnout = "burnout";

    // Of the whole game.
    public const string MusicVolume = "music_volume";
    public const string EffectsVolume = "effects_volume";
    public const string Rain = "rain";
    public const string SlowMotion = "slow_motion";
    public const string TimeScale = "time_scale";

    /// <summary>1 between walls, 0 on the strip.</summary>
    public const string Indoors = "indoors";

    /// <summary>How near a race is, 0 to 1: the music on the line grows with it.</summary>
    public const string Heat = "heat";

    /// <summary>Of the way to the finish, 0 to 1.</summary>
    public const string RaceProgress = "race_progress";
    public const string RaceGear = "race_gear";

    /// <summary>0: pads and keys alone.</summary>
    public const string Drums = "drums";
}

/// <summary>Steps of <see cref="SoundParameters.Heat"/>: nothing moves yet, the tyres smoke, the lights are on.</summary>
public static class RaceHeat
{
    public const float Waiting = .2f, Burnout = .6f, Lights = 1;
}
