using Vantra;

namespace QVX.Sound;

/// <summary>One event for each surrounding, and the one chosen last.</summary>
[Authored]
public sealed class MusicEvents
{
    private MusicControllerMixer.MusicEvent? _currentEvent;

    public List<MusicControllerMixer.MusicEvent> Events { get; init; } = [];

    /// <summary>Posts the event again also when the surrounding is the same: what plays goes on, what has ended begins anew.</summary>
    public void Play(MusicControllerMixer.MusicEnv environment, MusicControllerMixer controller)
    {
        if (_currentEvent?.Environment != environment) _currentEvent = Find(environment);
        controller.Play(_currentEvent);
    }

    /// <summary>Does nothing while the surrounding stays the same.</summary>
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
