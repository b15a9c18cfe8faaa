using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>Marks objects that show a race's statistics.</summary>
public class SimpleStatistics : Component;

/// <inheritdoc/>
public class FullStatistics : SimpleStatistics;

/// <inheritdoc/>
public sealed class FullPlayerStatistics : FullStatistics;

/// <summary>Calls back whenever a car comes into its box.</summary>
public sealed class CrashChecker : Component
{
    private readonly HashSet<CarTrigger> _inside = [];

    /// <summary>In the object's own space.</summary>
    [Authored] public Box Bounds { get; set; }
    [Authored(Optional = true)] public Action? onCrash { get; set; }

    protected override void FixedUpdate()
    {
        var box = Bounds.Transform(Transform.LocalToWorld);
        foreach (var car in Scenes.FindAll<CarTrigger>())
        {
            if (!box.Overlaps(car.WorldBounds)) _inside.Remove(car);
            else if (_inside.Add(car)) onCrash?.Invoke();
        }
    }
}
