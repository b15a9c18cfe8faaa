using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Balance.Ref;
using SharedClient;
using Vantra;

namespace QVX.UI;

/// <summary>The medal of a level, with its number.</summary>
public sealed class SubdivisionIconModel
{
    public SpriteRef SpriteRef { get; private set; } = SpriteRef.None;
    public string Level { get; private set; } = "";
    public Color Color { get; private set; }

    public SubdivisionIconModel Set(SubdivisionBalance subdivision)
    {
        (SpriteRef, Level, Color) = (subdivision.SubdivisionRank.RankIcon, subdivision.SubdivisionRank.RankLevel, subdivision.Color);
        return this;
    }
}

public sealed class SubdivisionNameModel
{
    public string Rank { get; private set; } = "";
    public string Level { get; private set; } = "";
    public Color Color { get; private set; }

    public SubdivisionNameModel Set(SubdivisionBalance subdivision)
    {
        (Rank, Level, Color) = (subdivision.SubdivisionRank.RankTitle.Localize(), subdivision.LevelName, subdivision.Color);
        return this;
    }
}

public sealed class SubdivisionScoreModel
{
    public int Value { get; private set; }
    public int Max { get; private set; }
    public bool IsFinalSubdivision => Max == int.MaxValue;

    public SubdivisionScoreModel Set(int score, SubdivisionBalance subdivision)
    {
        (Value, Max) = (score, subdivision.MaxPoints);
        return this;
    }
}

/// <summary>The player's progress between two levels.</summary>
public sealed class SubdivisionProgressModel
{
    public int Min { get; private set; }
    public string MinLevelName { get; private set; } = "";
    public int Value { get; private set; }
    public int Max { get; private set; }

    /// <summary>The name of the next level, or of the next rank after the last level of this one.</summary>
    public string? MaxLevelName { get; private set; }
    public Color Color { get; private set; }
    public bool IsFinalSubdivision => Max == int.MaxValue;
    public float NormalizedValue => Math.Clamp((float)((Value - (double)Min) / Math.Max(1, Max - (double)Min)), 0, 1);

    public SubdivisionProgressModel Set(int score, SubdivisionBalance subdivision)
    {
        (Min, MinLevelName, Value, Max, Color) = (Math.Max(subdivision.MinPoints, 0), subdivision.LevelName, score, subdivision.MaxPoints, subdivision.Color);
        var next = ClientDivisionsHelper.GetNextSubdivision(subdivision);
        MaxLevelName = next is null ? null
            : next.SubdivisionRank.RankTitle != subdivision.SubdivisionRank.RankTitle ? next.SubdivisionRank.RankTitle.Localize()
            : next.LevelName;
        return this;
    }
}

internal static class SubdivisionLook
{
    extension(SubdivisionBalance subdivision)
    {
        public Color Color => TierColors.Division((int)subdivision.SubdivisionRank.RankTier);
        public string LevelName => "lbl_level_name".Localize(subdivision.SubdivisionRank.RankLevel);
    }
}
