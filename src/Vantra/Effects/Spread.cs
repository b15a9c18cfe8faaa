namespace Vantra;

/// <summary>Between two numbers; one number converts to a spread without width.</summary>
public readonly record struct Spread(float Min, float Max)
{
    public static implicit operator Spread(float value) => new(value, value);

    internal float Pick(Chance chance) => chance.Between(Min, Max);
}
