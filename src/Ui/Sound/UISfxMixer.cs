using Vantra;

namespace QVX.UI;

/// <summary>What the interface lets be heard by itself.</summary>
public enum UISfxType
{
    /// <summary>A press.</summary>
    Button = 0,

    /// <summary>A screen comes.</summary>
    Show = 1,

    /// <summary>A screen goes.</summary>
    Close = 2,
}

/// <summary>Plays the interface's sounds; the sound system puts its player into <see cref="UISfxMixer"/>.</summary>
public interface IUISfxPlayer
{
    void PlaySfx(UISfxType type);

    /// <param name="sound">Name of a sound event.</param>
    void Play(string sound);

    /// <summary>Once, flat, at the player's effects volume times this one.</summary>
    /// <param name="clip">Address of a sound clip.</param>
    /// <param name="source">Where it sounds from; none is everywhere.</param>
    void PlayClip(string clip, float volume, SceneObject? source);
}

/// <summary>The one place where screens and controls ask for sounds. Silent until there is a player.</summary>
public static class UISfxMixer
{
    private sealed class Current
    {
        public IUISfxPlayer? Player { get; set; }
    }

    public static IUISfxPlayer? Player
    {
        get => GameLoop.Current.Part<Current>().Player;
        set => GameLoop.Current.Part<Current>().Player = value;
    }

    public static void Play(UISfxType type) => Player?.PlaySfx(type);
    public static void Play(string sound) => Player?.Play(sound);
}
