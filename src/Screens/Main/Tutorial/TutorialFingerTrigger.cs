using QVX.UI.Tutorial;
using Vantra;

namespace QVX.Tutorial;

/// <summary>Points at the nitro until the player uses it. If the race ends before that, the step is not completed.</summary>
public sealed class TutorialFingerTrigger : TutorialTrigger
{
    protected override async Task ExecuteInternal()
    {
        if (Services.RaceEvents.RunningRace is not { } race) return;
        await TutorialFinger.PlayNitroFinger();
        await Wait.Until(() => Services.RaceEvents.RunningRace != race || race.IsFinished || race.Car.IsNitroActive, Lifetime);
        await TutorialFinger.Hide();
        if (Services.RaceEvents.RunningRace == race && race.Car.IsNitroActive) CompleteStep();
    }
}
