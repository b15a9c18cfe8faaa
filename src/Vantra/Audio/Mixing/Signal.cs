namespace Vantra.Audio;

/// <summary>
/// Generates the samples of a voice. A signal is created on the game's thread and rendered on the audio thread, where it must
/// neither allocate nor wait; values pass between the threads through plain fields.
/// </summary>
public abstract class Signal
{
    /// <summary>Fills both sides with the next <see cref="Mixer.BlockLength"/> samples.</summary>
    /// <returns>False when these were the last.</returns>
    public abstract bool Render(Span<float> left, Span<float> right);

    /// <summary>Advances by a block that is not heard.</summary>
    /// <returns>False when it has ended.</returns>
    public virtual bool Skip() => true;

    /// <summary>Called on the game's thread. Parameters that a signal does not know are ignored.</summary>
    public virtual void Set(string parameter, float value) { }

    /// <summary>
    /// Called on the game's thread before the first block and once a frame, so that a signal can prepare what it will need, on
    /// another thread if that takes long.
    /// </summary>
    /// <param name="isLive">False when samples are rendered faster than they are heard: then everything must be ready on return.</param>
    public virtual void Prepare(bool isLive) { }
}
