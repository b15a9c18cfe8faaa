using FixMath;

namespace Vyro.Internal;

/// <summary>
/// Visits all values of a car's state, in the order that client, server and replay share. Each part
/// of the car lists its entries once; the visitor decides what happens to them.
/// </summary>
internal interface IStateVisitor
{
    /// <summary>Whether the visitor changes the car, so that values that depend on an entry have to be updated.</summary>
    bool Restores { get; }

    /// <summary>Names the owner of the following entries.</summary>
    void Owner(string name);

    void Entry(string name, ref Fix64 value);

    /// <summary>Visits an entry that cannot be interpolated; interpolation leaves it unchanged.</summary>
    void Exact(string name, ref long value);

    /// <inheritdoc cref="Exact(string, ref long)"/>
    void Exact(string name, ref Fix64 value);

    void Gear(string name, ref int gear);
}

/// <summary>Writes the state out as raw values.</summary>
internal readonly struct StateWriter(ICollection<long> state) : IStateVisitor
{
    public bool Restores => false;

    public void Owner(string name) { }
    public void Entry(string name, ref Fix64 value) => state.Add(value.RawValue);
    public void Exact(string name, ref long value) => state.Add(value);
    public void Exact(string name, ref Fix64 value) => state.Add(value.RawValue);
    public void Gear(string name, ref int gear) => state.Add(gear);
}

/// <summary>Restores a state.</summary>
internal struct StateReader(IReadOnlyList<long> state, int index) : IStateVisitor
{
    public int Index { get; private set; } = index;
    public readonly bool Restores => true;

    public readonly void Owner(string name) { }
    public void Entry(string name, ref Fix64 value) => value = Fix64.FromRaw(state[Index++]);
    public void Exact(string name, ref long value) => value = state[Index++];
    public void Exact(string name, ref Fix64 value) => value = Fix64.FromRaw(state[Index++]);
    public void Gear(string name, ref int gear) => gear = (int)state[Index++];
}

/// <summary>Interpolates between two states.</summary>
internal struct StateInterpolator(IReadOnlyList<long> from, IReadOnlyList<long> to, float lerp) : IStateVisitor
{
    private readonly Fix64 _lerp = (Fix64)lerp;
    private int _index;

    public readonly bool Restores => true;

    public readonly void Owner(string name) { }
    public void Entry(string name, ref Fix64 value) => value = MathExt.Lerp(from[_index], to[_index++], _lerp);
    public void Exact(string name, ref long value) => _index++;
    public void Exact(string name, ref Fix64 value) => _index++;
    public void Gear(string name, ref int gear) => gear = MathExt.Lerp(from[_index], to[_index++], lerp);
}

/// <summary>Lists the names of the entries.</summary>
internal struct StateNames(ICollection<string> names) : IStateVisitor
{
    private string _owner = "";

    public readonly bool Restores => false;

    public void Owner(string name) => _owner = name;
    public readonly void Entry(string name, ref Fix64 value) => names.Add($"{_owner}:{name}");
    public readonly void Exact(string name, ref long value) => names.Add($"{_owner}:{name}");
    public readonly void Exact(string name, ref Fix64 value) => names.Add($"{_owner}:{name}");
    public readonly void Gear(string name, ref int gear) => names.Add($"{_owner}:{name}");
}
