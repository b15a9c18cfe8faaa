using Vantra;

namespace QVX.Tutorial;

/// <summary>Points out the nitro to a player who has not used it before third gear.</summary>
internal sealed class TutorialNitroScenario : Component
{
    private const int LastGearToWait = 2;

    public required IRunningRace Race { get; init; }

    protected override void OnStart() => Teach().Forget();

    private async Task Teach()
    {
        await Wait.Until(() => Race.HasInstruments && (Race.IsMovedToStart || !Race.HasBurnout), Lifetime); // before the player needs the throttle
        await Services.Tutorial.RunStep(CustomTriggerId.RaceFirstNitro);
        var isUsed = false;
        await Wait.Until(() => (isUsed |= Race.Car.IsNitroActive) || Race.Car.Gear > LastGearToWait || Race.IsFinished, Lifetime);
        if (!isUsed && !Race.IsFinished) await Services.Tutorial.RunStep(CustomTriggerId.FingerNitro);
    }
}
