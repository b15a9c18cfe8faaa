namespace Vantra.Audio;

/// <summary>What one game knows of its sound.</summary>
internal sealed class SoundWorld : IDisposable
{
    public Mixer? Mixer { get; set; }
    public AudioDevice? Device { get; set; }

    /// <summary>Enabled ones.</summary>
    public List<AudioListener> Listeners { get; } = [];
    public SoundEventWorld Events { get; } = new();

    public void Dispose() => Device?.Dispose();
}
