using System.Collections.Concurrent;

namespace QVX.Serialization;

/// <summary>
/// Lists, maps and arrays that documents name. The runtime keeps every type that it has ever made, so a sender who nests lists in
/// lists could fill the memory: there is an end to it, except for the types that our own records have.
/// </summary>
internal sealed class ComposedTypes
{
    private const int MostInvented = 500;

    private readonly ConcurrentDictionary<string, Type?> _made = [];
    private readonly Lazy<HashSet<string>> _declared = new(FindDeclared);

    public Type? MakeArray(Type element) => Make(typeof(Array), [element]);

    /// <summary>Null for arguments that the type does not take, and beyond the limit.</summary>
    public Type? Make(Type definition, Type[] arguments)
    {
        var key = KeyOf(definition, arguments);
        if (_made.TryGetValue(key, out var made)) return made;
        if (_made.Count >= MostInvented && !_declared.Value.Contains(key)) return null;

        try
        {
            made = definition == typeof(Array) ? arguments[0].MakeArrayType() : definition.MakeGenericType(arguments);
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException)
        {
            // Too many arguments, or of a kind that the type does not take.
        }
        return _made.GetOrAdd(key, made);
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
