using QVX.Race;
using Vantra;
using Vyro;

namespace QVX.Sound;

/// <summary>Vibrates the player's gamepad at the launch, at each shift, at the limiter and at the finish.</summary>
internal sealed class RaceVibration : Component
{
    private Snapshot _before;

    /// <summary>Values that cause a vibration when they change.</summary>
    private readonly record struct Snapshot(bool IsStarted, int Gear, bool IsFinished);

    protected override void Update()
    {
        // A car that is paused or was left keeps its revs, and would vibrate without end.
        if (GameTime.Scale == 0 || DragRace.Current is not { Enabled: true, IsSetUp: true, DragRaceProvider: { PlayerCar.Vyro: { } car } race } || !car.Exists()) return;
        var now = new Snapshot(race.RaceIsStarted, race.RaceIsStarted ? car.Gear : 0, race.PlayerFinishedTime > 0);
        var (before, haptics) = (_before, GameLoop.Current.Part<HapticsManager>());
        _before = now;
        if (Input.PadInUse is null) return; // a gamepad that lies on the table would rattle
        if (now != before) haptics.Vibrate();
        else if (!now.IsFinished && car.Accelerate > 0 && car.Rpm >= car.EngineRevLimiter) haptics.VibratePeriodically();
    }
}
