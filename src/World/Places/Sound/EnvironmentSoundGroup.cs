using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>Starts and stops all audio sources below its object.</summary>
public sealed class EnvironmentSoundGroup : Component
{
    private AudioSource[] _sources = [];

    public void Play()
    {
        foreach (var source in _sources)
        {
            source.Enabled = true;
            source.Play();
        }
    }

    public void Stop()
    {
        foreach (var source in _sources)
        {
            source.Stop();
            source.Enabled = false;
        }
    }

    protected override void OnStart() => _sources = [.. Object.GetAllBelow<AudioSource>()];
}
