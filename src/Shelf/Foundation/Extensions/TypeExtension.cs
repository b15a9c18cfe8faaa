namespace QVX.Cloud.Shared.Platform.Base;

public static class TypeExtension
{
    /// <summary>Returns the type with all its base types and interfaces.</summary>
    public static IEnumerable<Type> GetSignature(this Type type) => type.GetDirtySignature().Distinct();

    /// <summary>Returns the signature including duplicates.</summary>
    public static IEnumerable<Type> GetDirtySignature(this Type type)
    {
        for (var current = type; current is not null; current = current.BaseType)
        {
            yield return current;
            foreach (var part in current.GetInterfaces().SelectMany(GetSignature)) yield return part;
        }
    }
}
