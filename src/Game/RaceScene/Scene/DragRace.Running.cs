using QVX.Race.AnimatorStateBehaviour;
using Vyro;

namespace QVX.Race;

// The race as code outside its scene sees it.
public sealed partial class DragRace : IRunningRace
{
    float IRunningRace.IntroTime => IntroTimelineBehaviour.Info.NormalizedTime;
    bool IRunningRace.HasInstruments => HasInstruments;
    bool IRunningRace.HasBurnout => RaceSettings!.HasBurnout;
    bool IRunningRace.IsBurnouted => _dragRaceProvider.RaceIsBurnouted;
    bool IRunningRace.IsMovedToStart => _dragRaceProvider.RaceIsMovedToStart;
    bool IRunningRace.IsStarted => _dragRaceProvider.RaceIsStarted;
    bool IRunningRace.IsFinished => _dragRaceProvider.PlayerFinishedTime > 0;
    Car IRunningRace.Car => _dragRaceProvider.PlayerCar!.Vyro!;
    void IRunningRace.GearUp() => IsGearUpRequested = true;
}
