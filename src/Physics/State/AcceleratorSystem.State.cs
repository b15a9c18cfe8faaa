/*
 * Passes the accelerator's five values to a state visitor in vector order, then applies those held
 * in locals if it restores.
 */
using FixMath;

namespace Vyro.Internal;

public sealed partial class AcceleratorSystem
{
    internal void VisitState<T>(ref T visitor) where T : struct, IStateVisitor
    {
        // The visitor changes these copies; the members follow only after the restore check.
        Fix64 value = Value, pedal = PedalInput;
        visitor.Owner("accel");
        visitor.Entry("Current", ref value);
        visitor.Entry("PedalInput", ref pedal);
        visitor.Entry("_idle", ref _idle);
        visitor.Entry("_fuelFlow", ref _fuelFlow);
        visitor.Entry("_fuelTimer", ref _fuelTimer);
        if (!visitor.Restores)
            return;
        Value = value;
        // The next step copies the pending pedal position.
        PedalInput = _pedalInput = pedal;
    }
}
