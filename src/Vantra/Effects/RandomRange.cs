namespace Vantra;

/// <summary>A range of random values; a single number converts to a range without width.</summary>
public readonly record struct RandomRange(float Min, float Max)
{
    public static implicit operator RandomRange(float value) => new(value, value);

    internal float Pick(VisualRandom chance) => chance.Between(Min, Max);
}
