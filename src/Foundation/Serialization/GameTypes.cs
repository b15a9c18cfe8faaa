using System.Reflection;

namespace QVX.Serialization;

/// <summary>
/// The types of the game's own assemblies, which are those that reference this one. Assemblies
/// that the program references but has not loaded yet are loaded for this.
/// </summary>
internal static class GameTypes
{
    /// <summary>
    /// Names of all assemblies that reference this one. Loading third-party libraries
    /// only to rule them out would add 0.3 s to the start.
    /// </summary>
    public static readonly IReadOnlySet<string> AssemblyNames =
        new HashSet<string> { "Physics", "Rules", "Race", "Remote", "BackEnd", "Vantra", "World", "Ui", "Client", "Screens", "Game" };

    private static readonly Assembly Foundation = typeof(GameTypes).Assembly;

    /// <summary>All types, by assembly name and then in order of declaration, so that the order is the same in every run.</summary>
    public static readonly IReadOnlyList<Type> All = [.. Assemblies().SelectMany(assembly => assembly.GetTypes())];

    private static IEnumerable<Assembly> Assemblies()
    {
        var found = new SortedDictionary<string, Assembly>(StringComparer.Ordinal) { [Foundation.GetName().Name!] = Foundation };
        var seen = new HashSet<Assembly>();
        var open = new Stack<Assembly>(AppDomain.CurrentDomain.GetAssemblies().Where(assembly => !assembly.IsDynamic));
        while (open.TryPop(out var assembly))
        {
            if (!seen.Add(assembly)) continue;
            var references = assembly.GetReferencedAssemblies();
            if (!references.Any(reference => reference.Name == Foundation.GetName().Name)) continue;

            found.TryAdd(assembly.GetName().Name!, assembly);
            foreach (var reference in references.Where(reference => AssemblyNames.Contains(reference.Name!)))
                open.Push(Assembly.Load(reference));
        }
        return found.Values;
    }
}
