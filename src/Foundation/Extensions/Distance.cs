using QVX.Serialization;

namespace QVX;

/// <summary>Race distances. Their numeric values are part of stored files and messages.</summary>
[Record]
public enum Distance
{
    /// <summary>One mile.</summary>
    Distance1 = 0,

    /// <summary>Half a mile.</summary>
    Distance12 = 1,

    /// <summary>A quarter mile.</summary>
    Distance14 = 2,

    /// <summary>An eighth of a mile.</summary>
    Distance18 = 3,

    Distance0 = 4,
    Distance85Ft = 5,
    Distance165Ft = 6,
    Distance330Ft = 7,
    Distance60Ft = 8,
    Distance1000Ft = 9,
}
