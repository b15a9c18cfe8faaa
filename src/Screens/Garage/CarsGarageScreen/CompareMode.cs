namespace QVX.UI;

/// <summary>What lists of cars are sorted by. The rating here is how rare a car is.</summary>
public enum CompareMode
{
    ClassAscend = 1,
    ClassDescend = 2,
    RatingAscend = 3,
    RatingDescend = 4,
}
