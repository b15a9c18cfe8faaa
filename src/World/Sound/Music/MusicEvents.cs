using Vantra;

namespace QVX.Sound;

/// <summary>One event for each environment, and the one that was played last.</summary>
[Authored]
public sealed class MusicEvents
{
    private MusicControllerMixer.MusicEvent? _currentEvent;

    public List<MusicControllerMixer.MusicEvent> Events { get; init; } = [];

    /// <summary>
    /// Posts the event, even if the environment is the same: music that is playing continues, and music that has ended starts again.
    /// </summary>
    public void Play(MusicControllerMixer.MusicEnv environment, MusicControllerMixer controller)
    {
        if (_currentEvent?.Environment != environment) _currentEvent = Find(environment);
        controller.Play(_currentEvent);
    }

    /// <summary>Posts the event only if the environment has changed.</summary>
    public void PlayOnce(MusicControllerMixer.MusicEnv environment, MusicControllerMixer controller)
    {
        if (_currentEvent?.Environment == environment) return;
        _currentEvent = Find(environment);
        controller.Play(_currentEvent);
    }

    public void Stop(MusicControllerMixer controller)
    {
        controller.Stop(_currentEvent);
        _currentEvent = null;
    }

    private MusicControllerMixer.MusicEvent? Find(MusicControllerMixer.MusicEnv environment) => Events.Find(e => e.Environment == environment);
}
