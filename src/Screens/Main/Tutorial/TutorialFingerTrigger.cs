using QVX.UI.Tutorial;
using Vantra;

namespace QVX.Tutorial;

/// <summary>Points at the nitro until the player uses it. If the race ends before that, the step is not completed.</summary>
public sealed class TutorialFingerTrigger : TutorialTrigger
{
    protected override async Task ExecuteInternal()
    {
        if (Services.RaceEvents.Running is not { } race) return;
        await TutorialFinger.PlayNitroFinger();
        await Wait.Until(() => Services.RaceEvents.Running != race || race.IsFinished || race.Car.IsNitroActive, Lifetime);
        await TutorialFinger.Hide();
        if (Services.RaceEvents.Running == race && race.Car.IsNitroActive) CompleteStep();
    }
}
