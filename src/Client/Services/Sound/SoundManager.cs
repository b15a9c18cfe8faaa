using System.Reflection;
using QVX.UI;
using Vantra;
using static QVX.Sound.MusicControllerMixer;

namespace QVX.Sound;

/// <summary>Sets the music environment of a screen. Of several open screens, the highest value wins.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class MusicEnvironmentAttribute(MusicEnv environment) : Attribute
{
    public MusicEnv Environment => environment;
}

/// <summary>Selects music that matches the open screens, and applies the player's volumes.</summary>
public sealed class SoundManager
{
    public SoundManager() => Screens.Changed += OnScreenChanged;

    /// <summary>From 0 to 1; 0 when music is switched off.</summary>
    public float MusicVolume { get; private set; } = 1;
    public float SfxVolume { get; private set; } = 1;

    /// <summary>Whether a race scene with cars is active. Call <see cref="UpdateMusic"/> after changing it.</summary>
    public bool IsRacing { get; set; }

    /// <summary>The manager of this game.</summary>
    public static SoundManager Current => GameLoop.Current.Part<SoundManager>();

    /// <summary>Looked up on each use, since the mixer may be created after this manager.</summary>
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

    /// <summary>Passes the current volumes to a mixer that was just created.</summary>
    public void ApplyVolumes(MusicControllerMixer music)
    {
        music.SetMusicVolume(MusicVolume);
        music.SetSfxVolume(SfxVolume);
    }

    public void OnScreenChanged() => UpdateMusic();

    /// <summary>Selects the music again. Also called when the environment changes without a screen.</summary>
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
        // Before the first screen opens, the start scene shows the city.
        return Screens.Count == 0 ? MusicEnv.Main : Screens.Stack.Max(static screen => EnvironmentOf(screen.GetType()));
    }

    private static MusicEnv EnvironmentOf(Type screen) =>
        screen.GetCustomAttribute<MusicEnvironmentAttribute>()?.Environment ?? MusicEnv.Unknown;
}
