using Vantra;

namespace Q2Z.Extensions;

/// <summary>Searches that accept null collections and return a default value without a match.</summary>
public static class ArrayExtensions
{
    /// <summary>Null elements never match.</summary>
    public static bool Contains<T>(IEnumerable<T>? sequence, T element) => IndexOf(sequence, element) >= 0;

    /// <returns>-1 when the element is not found.</returns>
    public static int IndexOf<T>(IEnumerable<T>? sequence, T element)
    {
        var index = 0;
        foreach (var other in sequence ?? [])
        {
            if (other is not null && other.Equals(element)) return index;
            index++;
        }
        return -1;
    }

    /// <summary>Returns a random element. For visual effects only, like all of <see cref="VisualRandom"/>.</summary>
    public static T? Random<T>(this IReadOnlyList<T>? array) => array is null or [] ? default : array[VisualRandom.Shared.Below(array.Count)];
}

/// <inheritdoc cref="ArrayExtensions"/>
public static class CollectionsExtensions
{
    public static T? GetFirstOrNull<T>(this IEnumerable<T>? collection, Func<T, bool> check) where T : class => collection?.FirstOrDefault(check);

    /// <summary>Returns the element with the highest weight; of equal ones the first.</summary>
    public static T? MaxByOrDefault<T, TWeight>(this IReadOnlyCollection<T>? collection, Func<T, TWeight> weight) =>
        collection is null or { Count: 0 } ? default : collection.MaxBy(weight);
}
