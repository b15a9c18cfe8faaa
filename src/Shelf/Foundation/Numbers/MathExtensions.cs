namespace QVX.Cloud.Shared.Extensions;

public static class MathExtensions
{
    /// <summary>Checks <paramref name="min"/> first, in case the bounds are reversed.</summary>
    public static T Clamp<T>(this T val, T min, T max) where T : IComparable<T> =>
        val.CompareTo(min) < 0 ? min : val.CompareTo(max) > 0 ? max : val;
}
