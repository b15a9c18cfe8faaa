namespace Vyro.Internal;

public sealed partial class TurboSystem
{
    internal void PassState<T>(ref T visitor) where T : struct, IStatePass
    {
        visitor.Owner("turbo");
        visitor.Entry("_pressure", ref _pressure);
    }
}
