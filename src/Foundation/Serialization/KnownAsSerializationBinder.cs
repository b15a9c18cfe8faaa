using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Runtime.Serialization;
using Newtonsoft.Json.Serialization;

namespace QVX.Serialization;

/// <summary>
/// Maps the type names in documents to types and back. Documents are untrusted, so only records and a few
/// platform types can be found; no other type is looked up, loaded or created by name.
/// </summary>
public sealed class KnownAsSerializationBinder : ISerializationBinder
{
    private readonly Dictionary<(string Module, string Name), Type> _knownAs = [];
    private readonly ConstructedTypes _composed = new();
    private readonly ConcurrentDictionary<Type, (string Module, string Name)> _writtenNames = [];

    /// <param name="scanAssemblies">
    /// Modules whose records can also be found by their aliases (<see cref="SerializationKnownAs"/>). If two
    /// records declare the same alias, the first one has it.
    /// </param>
    public KnownAsSerializationBinder(params IEnumerable<string> scanAssemblies)
    {
        foreach (var type in scanAssemblies.SelectMany(module => RecordTypes.ByModule[module]))
            foreach (var known in type.GetCustomAttributes<SerializationKnownAs>(inherit: false))
                _knownAs.TryAdd((known.AssemblyName, known.TypeName), type);
    }

    public Type BindToType(string? assemblyName, string typeName)
    {
        // Peers declare the envelope in other namespaces and modules.
        if (typeName.EndsWith(nameof(BinaryObjectEnvelop), StringComparison.Ordinal)) return typeof(BinaryObjectEnvelop);

        return RecordTypes.Find(assemblyName, typeName)
            ?? (TypeName.TryParse(assemblyName is null ? typeName : $"{typeName}, {assemblyName}", out var name) ? Find(name) : null)
            ?? throw new SerializationException($"Unable to find type [{typeName} {assemblyName}]");
    }

    public void BindToName(Type serializedType, out string? assemblyName, out string? typeName) =>
        (assemblyName, typeName) = NameOf(serializedType);

    private Type? Find(TypeName name)
    {
        if (name.IsSZArray) return Find(name.GetElementType()) is { } element ? _composed.MakeArray(element) : null;
        if (name.IsConstructedGenericType)
        {
            var arguments = name.GetGenericArguments().Select(Find).ToArray();
            var definition = Find(name.GetGenericTypeDefinition());
            return definition is null || arguments.Contains(null) ? null : _composed.Make(definition, arguments!);
        }

        var module = name.AssemblyName?.Name;
        return name.IsSimple
            ? RecordTypes.Find(module, name.FullName)
                ?? PlatformTypes.Find(module, name.FullName)
                ?? (module is null ? null : _knownAs.GetValueOrDefault((module, name.FullName)))
            : null;
    }

    private (string Module, string Name) NameOf(Type type) => _writtenNames.GetOrAdd(type, static (type, binder) =>
    {
        if (type.IsSZArray)
        {
            var (module, name) = binder.NameOf(type.GetElementType()!);
            return (module, name + "[]");
        }

        var definition = type.IsConstructedGenericType ? type.GetGenericTypeDefinition() : type;
        var owner = RecordTypes.ModuleOf(definition) ?? (PlatformTypes.Contains(definition) ? PlatformTypes.Module : null)
            ?? throw new SerializationException($"{type} cannot be stored or sent: it is not marked with [Record].");
        if (definition == type) return (owner, type.FullName!);

        var arguments = type.GetGenericArguments().Select(binder.NameOf).Select(argument => $"[{argument.Name}, {argument.Module}]");
        return (owner, $"{definition.FullName}[{string.Join(',', arguments)}]");
    }, this);
}
