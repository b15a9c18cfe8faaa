using QVX.Cloud.Shared.Extensions;
using Vantra;

namespace QVX.Tutorial;

/// <summary>Sits down beside the driver when a race begins that has something to teach, and leaves with it.</summary>
internal sealed class RaceLessons : Component
{
    private Component? _lesson;

    protected override void OnStart() => Services.RaceEvents.RunningChanged += OnRunningChanged;

    protected override void OnDestroy() => Services.RaceEvents.RunningChanged -= OnRunningChanged;

    private void OnRunningChanged()
    {
        _lesson?.DestroyNow();
        _lesson = Services.RaceEvents.Running is { } race ? FindLesson(race) : null;
        if (_lesson is not null) Object.Add(_lesson);
    }

    private static Component? FindLesson(IRunningRace race)
    {
        var tutorial = Services.Tutorial;
        if (tutorial.IsRunningRace) return new TutorialRaceScenario { Race = race };
        var isNitroKnown = Services.Player.Context is null || tutorial.IsTutorialCompleted(CustomTriggerId.FingerNitro);
        return race.IsOnline || isNitroKnown || !race.Car.HasNitro ? null : new TutorialNitroScenario { Race = race };
    }
}
