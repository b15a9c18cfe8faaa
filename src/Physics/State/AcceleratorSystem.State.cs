using FixMath;

namespace Vyro.Internal;

public sealed partial class AcceleratorSystem
{
    internal void PassState<T>(ref T pass) where T : struct, IStatePass
    {
        Fix64 value = Value, pedal = PedalInput;
        pass.Owner("accel");
        pass.Entry("Current", ref value);
        pass.Entry("PedalInput", ref pedal);
        pass.Entry("_idle", ref _idle);
        pass.Entry("_fuelFlow", ref _fuelFlow);
        pass.Entry("_fuelTimer", ref _fuelTimer);
        if (!pass.Restores)
            return;
        Value = value;
        // The next step takes the pending pedal over.
        PedalInput = _pedalInput = pedal;
    }
}
