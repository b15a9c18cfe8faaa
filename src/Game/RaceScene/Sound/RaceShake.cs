using QVX.Race;
using Vantra;
using Vyro;

namespace QVX.Sound;

/// <summary>Lets whoever holds a gamepad feel his race: the launch, each shift, the limiter, the line.</summary>
internal sealed class RaceShake : Component
{
    private Feeling _before;

    /// <summary>What is felt when it changes.</summary>
    private readonly record struct Feeling(bool IsStarted, int Gear, bool IsHome);

    protected override void Update()
    {
        // A car that is held, or was left, keeps its revs.
        if (GameTime.Scale == 0 || DragRace.Current is not { Enabled: true, IsSetUp: true, DragRaceProvider: { PlayerCar.Vyro: { } car } race } || !car.Exists()) return;
        var now = new Feeling(race.RaceIsStarted, race.RaceIsStarted ? car.Gear : 0, race.PlayerFinishedTime > 0);
        var (before, haptics) = (_before, GameLoop.Current.Part<HapticsManager>());
        _before = now;
        if (Input.PadInUse is null) return; // one that lies on the table would rattle
        if (now != before) haptics.Vibrate();
        else if (!now.IsHome && car.Accelerate > 0 && car.Rpm >= car.EngineRevLimiter) haptics.VibratePeriodically();
    }
}
