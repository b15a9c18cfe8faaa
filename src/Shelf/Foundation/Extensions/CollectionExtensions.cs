using System.Diagnostics.CodeAnalysis;

namespace QVX.Cloud.Shared.Extensions;

public static class CollectionExtensions
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this T[]? array) => array is null or [];
}
