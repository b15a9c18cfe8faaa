using System.Reflection;
using QVX.UI;
using Vantra;
using static QVX.Sound.MusicControllerMixer;

namespace QVX.Sound;

/// <summary>Says which surrounding a screen brings with it. Of several open ones the highest value counts.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SurroundingAttribute(MusicEnv environment) : Attribute
{
    public MusicEnv Environment => environment;
}

/// <summary>Lets the music follow the screens, and passes the player's volumes on.</summary>
public sealed class SoundManager
{
    public SoundManager() => Screens.Changed += OnScreenChanged;

    /// <summary>0 to 1; 0 also for what is switched off.</summary>
    public float MusicVolume { get; private set; } = 1;
    public float SfxVolume { get; private set; } = 1;

    /// <summary>A race scene has its cars. Whoever sets it updates the music.</summary>
    public bool IsRacing { get; set; }

    /// <summary>The one of this game.</summary>
    public static SoundManager Current => GameLoop.Current.Part<SoundManager>();

    /// <summary>Asked for at each use: the controller may come later than this manager.</summary>
    public MusicControllerMixer? Music => MusicControllerMixer.Instance;

    public void SetSfxVolume(float volume)
    {
        SfxVolume = volume;
        Music?.SetSfxVolume(volume);
    }

    public void SetMusicVolume(float volume)
    {
        MusicVolume = volume;
        Music?.SetMusicVolume(volume);
    }

    /// <summary>A controller that has just come knows nothing of the volumes yet.</summary>
    public void Greet(MusicControllerMixer music)
    {
        music.SetMusicVolume(MusicVolume);
        music.SetSfxVolume(SfxVolume);
    }

    public void OnScreenChanged() => UpdateMusic();

    /// <summary>Also called by what changes the place without a screen.</summary>
    public void UpdateMusic()
    {
        if (Music is not { } music) return;
        music.PlayEnvironment(FindEnvironment());
        if (IsRacing) music.PlayRaceMusic();
        else music.PlayGarageMusic();
    }

    private MusicEnv FindEnvironment()
    {
        if (IsRacing) return MusicEnv.Race;
        // Before the first screen opens, the start scene stands in the city.
        return Screens.Count == 0 ? MusicEnv.Main : Screens.Stack.Max(static screen => EnvironmentOf(screen.GetType()));
    }

    private static MusicEnv EnvironmentOf(Type screen) =>
        screen.GetCustomAttribute<SurroundingAttribute>() is { } surrounding ? surrounding.Environment : MusicEnv.Unknown;
}
