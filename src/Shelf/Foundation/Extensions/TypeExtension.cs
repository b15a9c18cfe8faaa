namespace QVX.Cloud.Shared.Platform.Base;

public static class TypeExtension
{
    /// <summary>Everything that a value of the type also is: the type, its interfaces, its bases and theirs.</summary>
    public static IEnumerable<Type> GetSignature(this Type type) => type.GetDirtySignature().Distinct();

    /// <summary>The signature with its repetitions.</summary>
    public static IEnumerable<Type> GetDirtySignature(this Type type)
    {
        for (var current = type; current is not null; current = current.BaseType)
        {
            yield return current;
            foreach (var part in current.GetInterfaces().SelectMany(GetSignature)) yield return part;
        }
    }
}
