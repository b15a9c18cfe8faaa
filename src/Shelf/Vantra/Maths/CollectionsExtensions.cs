using Vantra;

namespace Q2Z.Extensions;

/// <summary>Searches that take "nothing" for an answer, and for a question.</summary>
public static class ArrayExtensions
{
    /// <summary>A null among the elements equals nothing.</summary>
    public static bool Contains<T>(IEnumerable<T>? sequence, T element) => IndexOf(sequence, element) >= 0;

    /// <returns>-1 when there is none.</returns>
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

    /// <summary>For looks alone, like all of <see cref="Chance"/>.</summary>
    public static T? Random<T>(this IReadOnlyList<T>? array) => array is null or [] ? default : array[Chance.Shared.Below(array.Count)];
}

/// <inheritdoc cref="ArrayExtensions"/>
public static class CollectionsExtensions
{
    public static T? GetFirstOrNull<T>(this IEnumerable<T>? collection, Func<T, bool> check) where T : class => collection?.FirstOrDefault(check);

    /// <summary>Of equal ones the first.</summary>
    public static T? MaxByOrDefault<T, TWeight>(this IReadOnlyCollection<T>? collection, Func<T, TWeight> weight) =>
        collection is null or { Count: 0 } ? default : collection.MaxBy(weight);
}
