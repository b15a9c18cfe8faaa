using FixMath;
using Vyro;

namespace QVX.Sound;

/// <summary>Extends an exhaust flame by a random number of further ones.</summary>
public sealed class FakeAdditionalExhaustShots(VYROCar car, Random random)
{
    private const int MostShots = 7, ShortestDelay = 100, LongestDelay = 1000;

    private Fix64 _nextShotDelay;
    private int _shotsCount;

    public bool IsShooting(Fix64 dt)
    {
        if (_shotsCount > 0)
        {
            _nextShotDelay -= dt;
            if (_nextShotDelay < Fix64.Zero)
            {
                _shotsCount--;
                _nextShotDelay = NextDelay();
                return true;
            }
        }
        else if (car.IsExhaustShooting)
        {
            _shotsCount = random.Next(MostShots + 1);
            _nextShotDelay = NextDelay();
        }
        return car.IsExhaustShooting;
    }

    private Fix64 NextDelay() => new Fix64(random.Next(ShortestDelay, LongestDelay + 1)) / new Fix64(1000);
}
