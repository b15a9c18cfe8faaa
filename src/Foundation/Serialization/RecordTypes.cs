using System.Collections.Frozen;
using System.Reflection;

namespace QVX.Serialization;

/// <summary>
/// The closed table of records: every type of the game's assemblies that is marked with
/// <see cref="RecordAttribute"/>. Built once; assemblies that the program uses but has not loaded yet are loaded for it.
/// </summary>
internal static class RecordTypes
{
    /// <summary>All types of the game's own assemblies, in an order that is the same in every run.</summary>
    public static readonly IReadOnlyList<Type> OfGame = [.. GameAssemblies().SelectMany(assembly => assembly.GetTypes())];

    /// <summary>Marked types by module, in order of declaration.</summary>
    public static readonly ILookup<string, Type> ByModule = OfGame
        .Where(type => ModuleOf(type) is not null)
        .ToLookup(type => ModuleOf(type)!);

    private static readonly FrozenDictionary<(string? Module, string Name), Type> Names = BuildNames();

    /// <param name="module">Null finds the type by its full name alone.</param>
    public static Type? Find(string? module, string fullName) => Names.GetValueOrDefault((module, fullName));

    /// <summary>Null for a type that is not a record.</summary>
    public static string? ModuleOf(Type type) => type.GetCustomAttribute<RecordAttribute>()?.Module;

    private static FrozenDictionary<(string?, string), Type> BuildNames()
    {
        var names = new Dictionary<(string?, string), Type>();
        foreach (var module in ByModule)
            foreach (var type in module)
            {
                if (!names.TryAdd((module.Key, type.FullName!), type))
                    throw new InvalidOperationException($"Two records are called {type.FullName} in {module.Key}.");
                names.TryAdd((null, type.FullName!), type);
            }
        return names.ToFrozenDictionary();
    }

    private static IEnumerable<Assembly> GameAssemblies()
    {
        var foundation = typeof(RecordTypes).Assembly;
        var found = new Dictionary<string, Assembly> { [foundation.GetName().Name!] = foundation };
        var seen = new HashSet<string>();
        var open = new Stack<Assembly>(AppDomain.CurrentDomain.GetAssemblies().Where(assembly => !assembly.IsDynamic));
        while (open.TryPop(out var assembly))
        {
            if (!seen.Add(assembly.FullName!)) continue;
            var references = assembly.GetReferencedAssemblies();
            if (!references.Any(reference => reference.Name == foundation.GetName().Name)) continue;

            found.TryAdd(assembly.GetName().Name!, assembly);
            foreach (var reference in references.Where(reference => !IsPlatform(reference.Name!)))
                open.Push(Assembly.Load(reference));
        }
        return found.OrderBy(pair => pair.Key, StringComparer.Ordinal).Select(pair => pair.Value);
    }

    private static bool IsPlatform(string assembly) =>
        assembly.StartsWith("System.", StringComparison.Ordinal) || assembly.StartsWith("Microsoft.", StringComparison.Ordinal);
}
