using System.Collections.Frozen;

namespace QVX.Serialization;

/// <summary>The .NET types that a document may name: simple values, and collections of allowed types.</summary>
internal static class PlatformTypes
{
    /// <summary>Written for every platform type, so that stored files don't change with the runtime's version.</summary>
    public const string Module = "mscorlib";

    private static readonly FrozenSet<string> Modules =
        new[] { Module, "System.Private.CoreLib", "System.Runtime", "System.Collections", "System.Core", "netstandard" }.ToFrozenSet();

    private static readonly FrozenDictionary<string, Type> Types = new[]
    {
        // Stands for any value when used as a type argument; the values themselves are bound by these same rules.
        typeof(object),
        typeof(string), typeof(bool), typeof(char),
        typeof(sbyte), typeof(byte), typeof(short), typeof(ushort), typeof(int), typeof(uint), typeof(long), typeof(ulong),
        typeof(float), typeof(double), typeof(decimal),
        typeof(DateTime), typeof(DateTimeOffset), typeof(TimeSpan), typeof(Guid), typeof(Version),
        typeof(List<>), typeof(Dictionary<,>), typeof(HashSet<>), typeof(Nullable<>),
    }.ToFrozenDictionary(type => type.FullName!);

    public static Type? Find(string? module, string fullName) =>
        module is null || Modules.Contains(module) ? Types.GetValueOrDefault(fullName) : null;

    public static bool Contains(Type type) => Types.ContainsValue(type);

    private static bool ContainsValue(this FrozenDictionary<string, Type> types, Type type) =>
        type.FullName is { } name && types.GetValueOrDefault(name) == type;
}
