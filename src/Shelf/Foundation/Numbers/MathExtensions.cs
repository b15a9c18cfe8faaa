namespace QVX.Cloud.Shared.Extensions;

public static class MathExtensions
{
    /// <summary>The test against <paramref name="min"/> comes first, should the bounds cross.</summary>
    public static T Clamp<T>(this T val, T min, T max) where T : IComparable<T> =>
        val.CompareTo(min) < 0 ? min : val.CompareTo(max) > 0 ? max : val;
}
