namespace Vantra.Audio;

/// <summary>The sound state of one game.</summary>
internal sealed class SoundWorld : IDisposable
{
    public Mixer? Mixer { get; set; }
    public AudioDevice? Device { get; set; }

    /// <summary>The enabled listeners.</summary>
    public List<AudioListener> Listeners { get; } = [];
    public SoundEventWorld Events { get; } = new();

    public void Dispose() => Device?.Dispose();
}
