namespace Vyro.Internal;

public sealed partial class TurboSystem
{
    internal void PassState<T>(ref T pass) where T : struct, IStatePass
    {
        pass.Owner("turbo");
        pass.Entry("_pressure", ref _pressure);
    }
}
