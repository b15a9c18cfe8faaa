using System.Reflection;

namespace Vantra;

/// <param name="Kind">The type that it creates: <see cref="SceneObject"/> for a template, an array of them for a scene.</param>
public sealed record CatalogueEntry(string Address, Type Kind, Func<object> Make)
{
    public bool IsScene => Kind == typeof(SceneObject[]);
    public bool IsTemplate => Kind == typeof(SceneObject);
}

/// <summary>Everything that code registers under an address. It does not change once the program runs.</summary>
public static class Catalogue
{
    private const BindingFlags AnyStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<string, CatalogueEntry> ByAddress = [];
    private static readonly List<(string Beginning, Func<string, SceneObject?> Make)> Families = [];
    private static readonly List<Action> Hooks = [];
    private static readonly HashSet<Assembly> Known = [];

    public static IEnumerable<CatalogueEntry> Entries
    {
        get { lock (ByAddress) return [.. ByAddress.Values.OrderBy(entry => entry.Address, StringComparer.Ordinal)]; }
    }

    internal static IReadOnlyList<Action> BeforeFirstWake
    {
        get { lock (ByAddress) return [.. Hooks]; }
    }

    /// <summary>Registers the members of an assembly that are marked with <see cref="AddressAttribute"/>. A second call does nothing.</summary>
    /// <exception cref="InvalidOperationException">Two members share an address, or one takes arguments or returns no object.</exception>
    public static void Add(Assembly assembly)
    {
        lock (ByAddress)
        {
            if (!Known.Add(assembly)) return;
            foreach (var type in assembly.GetTypes())
                foreach (var member in type.GetMembers(AnyStatic))
                    Add(member);
        }
    }

    public static CatalogueEntry? Find(string address)
    {
        lock (ByAddress)
        {
            if (ByAddress.TryGetValue(address, out var entry)) return entry;
            var family = Families.Find(family => address.StartsWith(family.Beginning, StringComparison.Ordinal));
            return family.Make is { } make
                ? new(address, typeof(SceneObject), () => make(address) ?? throw new InvalidDataException("no asset with this address exists"))
                : null;
        }
    }

    private static void Add(MemberInfo member)
    {
        if (member is MethodInfo hook && hook.IsDefined(typeof(BeforeFirstWakeAttribute)))
            Hooks.Add(hook.CreateDelegate<Action>());
        if (member is MethodInfo family && member.GetCustomAttribute<AddressFamilyAttribute>() is { Prefix: var beginning })
            Families.Add((beginning, family.CreateDelegate<Func<string, SceneObject?>>()));
        if (member.GetCustomAttribute<AddressAttribute>() is not { Address: var address }) return;

        var maker = member is PropertyInfo property ? property.GetMethod : member as MethodInfo;
        if (maker is null || maker.GetParameters().Length > 0 || maker.ReturnType.IsValueType)
            throw new InvalidOperationException($"\"{address}\": {member.DeclaringType}.{member.Name} must be a method or property without parameters that returns an object.");
        if (!ByAddress.TryAdd(address, new(address, maker.ReturnType, maker.CreateDelegate<Func<object>>())))
            throw new InvalidOperationException($"The address \"{address}\" is used twice, once by {member.DeclaringType}.{member.Name}.");
    }
}
