using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>Marks objects that show a race's statistics.</summary>
public class SimpleStatistics : Component;

/// <inheritdoc/>
public class FullStatistics : SimpleStatistics;

/// <inheritdoc/>
public sealed class FullPlayerStatistics : FullStatistics;

/// <summary>Calls back when a car enters its box.</summary>
public sealed class CrashChecker : TriggerVolume
{
    [Authored(Optional = true)] public Action? onCrash { get; set; }

    protected override void OnCarEnter() => onCrash?.Invoke();
}
