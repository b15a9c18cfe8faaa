using System.Diagnostics.CodeAnalysis;

namespace QVX.Cloud.Shared.Extensions;

public static class LinqHelper
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IEnumerable<T>? sequence) => sequence is null || !sequence.Any();

    public static void ForEach<T>(this IEnumerable<T> sequence, Action<T> action)
    {
        foreach (var element in sequence) action(element);
    }
}
