using Vyro.Internal;

namespace Plugins.Vyro.Common.Models;

public sealed partial class CommonCar
{
    private readonly List<long> _state = new(Car.STATE_SIZE);

    /// <summary>The car's state. The next call fills the same list anew, so whoever keeps a state copies it.</summary>
    public IReadOnlyList<long> GetState()
    {
        _state.Clear();
        _car.GetState(_state);
        return _state;
    }
}
