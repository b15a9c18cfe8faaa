using System.Collections.Concurrent;

namespace QVX.Serialization;

/// <summary>
/// Constructs the list, map and array types that documents name. The runtime keeps every constructed
/// type for ever, so a sender could exhaust the memory by nesting lists in lists. Their number is
/// therefore limited, except for types that the game's own records use.
/// </summary>
internal sealed class ConstructedTypes
{
    private const int MaxForeignTypes = 500;

    private readonly ConcurrentDictionary<string, Type?> _constructed = [];
    private readonly Lazy<HashSet<string>> _declared = new(FindDeclared);

    public Type? MakeArray(Type element) => Make(typeof(Array), [element]);

    /// <summary>Returns null if the type does not accept the arguments, and beyond the limit.</summary>
    public Type? Make(Type definition, Type[] arguments)
    {
        var key = KeyOf(definition, arguments);
        if (_constructed.TryGetValue(key, out var type)) return type;
        if (_constructed.Count >= MaxForeignTypes && !_declared.Value.Contains(key)) return null;

        try
        {
            type = definition == typeof(Array) ? arguments[0].MakeArrayType() : definition.MakeGenericType(arguments);
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException)
        {
            // The number or the kind of the arguments is wrong.
        }
        return _constructed.GetOrAdd(key, type);
    }

    private static string KeyOf(Type definition, Type[] arguments) =>
        $"{definition.TypeHandle.Value}<{string.Join(',', arguments.Select(argument => argument.TypeHandle.Value))}>";

    private static HashSet<string> FindDeclared()
    {
        var found = new HashSet<string>();
        foreach (var record in RecordTypes.ByModule.SelectMany(module => module).Where(record => !record.ContainsGenericParameters))
        {
            foreach (var property in record.GetProperties(Members)) Add(property.PropertyType);
            foreach (var field in record.GetFields(Members)) Add(field.FieldType);
        }
        return found;

        void Add(Type type)
        {
            if (type.IsSZArray && found.Add(KeyOf(typeof(Array), [type.GetElementType()!]))) Add(type.GetElementType()!);
            if (!type.IsConstructedGenericType || !found.Add(KeyOf(type.GetGenericTypeDefinition(), type.GetGenericArguments()))) return;
            foreach (var argument in type.GetGenericArguments()) Add(argument);
        }
    }

    private const System.Reflection.BindingFlags Members =
        System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.Public | System.Reflection.BindingFlags.NonPublic;
}
