using QVX.UI.Tutorial;
using Vantra;

namespace QVX.Tutorial;

/// <summary>Points at the nitro until it burns. A race that ends before has taught nothing.</summary>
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
