using System.Collections.Frozen;
using System.Reflection;

namespace QVX.Serialization;

/// <summary>The registry of all records: every type of the game's assemblies that is marked with <see cref="RecordAttribute"/>.</summary>
public static class RecordTypes
{
    /// <summary>Marked types by module, in order of declaration.</summary>
    public static readonly ILookup<string, Type> ByModule = GameTypes.All
        .Where(type => ModuleOf(type) is not null)
        .ToLookup(type => ModuleOf(type)!);

    private static readonly FrozenDictionary<(string? Module, string Name), Type> Names = BuildNames();

    /// <summary>The names of all records as they are written in documents.</summary>
    public static IEnumerable<string> FullNames => ByModule.SelectMany(module => module.Select(type => $"{type.FullName}, {module.Key}"));

    /// <param name="module">Null to find the type by its full name only.</param>
    public static Type? Find(string? module, string fullName) => Names.GetValueOrDefault((module, fullName));

    /// <summary>Returns null for a type that is not a record.</summary>
    public static string? ModuleOf(Type type) => type.GetCustomAttribute<RecordAttribute>()?.Module;

    private static FrozenDictionary<(string?, string), Type> BuildNames()
    {
        var names = new Dictionary<(string?, string), Type>();
        foreach (var module in ByModule)
            foreach (var type in module)
            {
                if (!names.TryAdd((module.Key, type.FullName!), type))
                    throw new InvalidOperationException($"The module {module.Key} has two records with the name {type.FullName}.");
                names.TryAdd((null, type.FullName!), type);
            }
        return names.ToFrozenDictionary();
    }
}
