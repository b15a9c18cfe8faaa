/*
 * Carries two alternative amounts, of which each short constructor fills one and marks the other
 * as not given, so that executing applies only what was set.
 */
using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Sets a car's durability in units or as a fraction, which takes precedence. Negative values are ignored.</summary>
[method: JsonConstructor]
public sealed class AdminSetDurabilityCommand(string? carObjectId, string? sender, int durabilityUnits, float durabilityPercentage)
    : AdminCarCommand(carObjectId, sender)
{
    private const int NotGiven = -1;

    [JsonProperty] private int _durabilityUnits = durabilityUnits;
    [JsonProperty] private double _durabilityPercentage = durabilityPercentage;

    /// <summary>
    /// The type of the first argument picks the overload: 1 means one unit, 1.0 means full
    /// durability.
    /// </summary>
    public AdminSetDurabilityCommand(int durabilityUnits, string? carObjectId, string? sender)
        : this(carObjectId, sender, durabilityUnits, NotGiven) { }

    /// <summary>
    /// Assigned directly, because passing the value through the float parameter would lose digits.
    /// </summary>
    public AdminSetDurabilityCommand(double durabilityPercentage, string? carObjectId, string? sender)
        : this(carObjectId, sender, NotGiven, NotGiven) =>
        _durabilityPercentage = durabilityPercentage;

    protected override void Execute()
    {
        base.Execute();
        if (_durabilityUnits >= 0) CarState.DurabilityState.SetDurabilityUnits(_durabilityUnits);
        // Runs last so that it overwrites the units; 1.5 is clamped to 1.
        if (_durabilityPercentage >= 0) CarState.DurabilityState.SetDurabilityPercentage(_durabilityPercentage);
    }
}
