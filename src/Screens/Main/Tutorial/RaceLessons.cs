using QVX.Cloud.Shared.Extensions;
using Vantra;

namespace QVX.Tutorial;

/// <summary>Adds the tutorial scenario to a race that has one, and removes it when the race is over.</summary>
internal sealed class RaceLessons : Component
{
    private Component? _lesson;

    protected override void OnStart() => Services.RaceEvents.RunningRaceChanged += OnRunningChanged;

    protected override void OnDestroy() => Services.RaceEvents.RunningRaceChanged -= OnRunningChanged;

    private void OnRunningChanged()
    {
        _lesson?.DestroyNow();
        _lesson = Services.RaceEvents.RunningRace is { } race ? FindLesson(race) : null;
        if (_lesson is not null) Object.Add(_lesson);
    }

    private static Component? FindLesson(IRunningRace race)
    {
        if (Services.Tutorial.IsRunningRace) return new TutorialRaceScenario { Race = race };
        return NitroTutorEnabled(race) ? new TutorialNitroScenario { Race = race } : null;
    }

    private static bool NitroTutorEnabled(IRunningRace race) =>
        !race.IsOnline && race.Car.HasNitro && Services.User.GameContext is not null && !Services.Tutorial.IsTutorialCompleted(CustomTriggerId.FingerNitro);
}
