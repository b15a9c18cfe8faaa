using Vyro.Internal;

namespace Plugins.Vyro.Common.Models;

public sealed partial class CommonCar
{
    private readonly List<long> _state = new(Car.STATE_SIZE);

    /// <summary>Returns the car's state. The next call overwrites the same list, so it must be copied to be kept.</summary>
    public IReadOnlyList<long> GetState()
    {
        _state.Clear();
        _car.GetState(_state);
        return _state;
    }
}
