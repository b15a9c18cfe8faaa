using Vantra;

namespace QVX.UI;

/// <summary>Standard sounds of the interface.</summary>
public enum UISfxType
{
    /// <summary>A button is pressed.</summary>
    Button = 0,

    /// <summary>A screen opens.</summary>
    Show = 1,

    /// <summary>A screen closes.</summary>
    Close = 2,
}

/// <summary>Plays interface sounds. The sound system registers its implementation with <see cref="UISfxMixer"/>.</summary>
public interface IUISfxPlayer
{
    void PlaySfx(UISfxType type);

    /// <param name="sound">Name of a sound event.</param>
    void Play(string sound);

    /// <summary>Plays a clip once, at the player's effects volume multiplied by this one.</summary>
    /// <param name="clip">Address of a sound clip.</param>
    /// <param name="source">The object that the sound comes from; null for a sound without a position.</param>
    void PlayClip(string clip, float volume, SceneObject? source);
}

/// <summary>Plays sounds for screens and controls. Silent until a player is registered.</summary>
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
