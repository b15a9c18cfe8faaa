namespace Vantra;

/// <summary>A range of random values; a single number converts to a range without width.</summary>
public readonly record struct Spread(float Min, float Max)
{
    public static implicit operator Spread(float value) => new(value, value);

    internal float Pick(Chance chance) => chance.Between(Min, Max);
}
