/*
 * Passes the turbo's pressure by ref, so a restoring visitor overwrites it directly.
 */
namespace Vyro.Internal;

public sealed partial class TurboSystem
{
    internal void VisitState<T>(ref T visitor) where T : struct, IStateVisitor
    {
        visitor.Owner("turbo");
        visitor.Entry("_pressure", ref _pressure);
    }
}
