using System.Globalization;
using System.Text;
using FixMath;
using Plugins.Vyro.Common.Models;
using Vyro.Internal;

namespace QVX.Net.Packets;

/// <summary>A complete snapshot of one simulated car, as raw fixed-point values in the order in which the car writes them.</summary>
public readonly struct CarState(long[] state) : IEquatable<CarState>
{
    private static readonly Lazy<List<string>> StateNames = new(() =>
    {
        var names = new List<string>();
        Car.GetStateNames(names);
        return names;
    });

    public long[] State { get; } = state;

    public static CarState Create(CommonCar car) => new([.. car.GetState()]);

    /// <summary>Restores this state in a car, including its published position.</summary>
    public void Apply(CommonCar car)
    {
        int index = 0;
        car.PhysCar.SetState(State, ref index);
        car.PostSimulation();
    }

    public bool Equals(CarState other) => State.AsSpan().SequenceEqual(other.State);

    public override bool Equals(object? obj) => obj is CarState other && Equals(other);

    public override int GetHashCode()
    {
        var hash = new HashCode();
        foreach (long value in State ?? []) hash.Add(value);
        return hash.ToHashCode();
    }

    /// <summary>Returns one line for each entry that differs; empty if the states are equal.</summary>
    public string Diff(CarState other)
    {
        var text = new StringBuilder();
        for (int i = 0; i < Math.Min(State.Length, other.State.Length); i++)
        {
            if (State[i] == other.State[i]) continue;
            text.Append(CultureInfo.InvariantCulture, $"State '{GetStateId(i)}': {(float)Fix64.FromRaw(State[i])} != {(float)Fix64.FromRaw(other.State[i])}\n");
        }
        return text.ToString();
    }

    public static string GetStateId(int id) => StateNames.Value[id];
}
