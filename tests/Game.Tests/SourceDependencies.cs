using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace QVX.Tests;

/// <summary>Finds out which source files of some assemblies use each other, from their code and debug symbols.</summary>
internal sealed class SourceDependencies : IDisposable
{
    private const BindingFlags All = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Marks the debug information that types without code (interfaces, enumerations) have instead of line numbers.</summary>
    private static readonly Guid TypeDocuments = new("932E74BC-DBA9-4478-8D46-0F32A7BAB3D3");

    private static readonly Dictionary<short, OpCode> OpCodes = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    private readonly Dictionary<Assembly, MetadataReaderProvider> _symbols;
    private readonly Dictionary<Type, string?> _files = [];

    public SourceDependencies(params IEnumerable<Assembly> assemblies) => _symbols = assemblies.ToDictionary(assembly => assembly,
        assembly => MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(Path.ChangeExtension(assembly.Location, ".pdb"))));

    public void Dispose()
    {
        foreach (var symbols in _symbols.Values) symbols.Dispose();
    }

    /// <summary>Returns pairs of files, of which the first uses the second.</summary>
    public IEnumerable<(string User, string Used)> Read() => _symbols.Keys.SelectMany(assembly => assembly.GetTypes()).SelectMany(Uses).Distinct();

    private IEnumerable<(string, string)> Uses(Type type)
    {
        var home = FileOf(type);
        foreach (var used in type.GetInterfaces().Append(type.BaseType).Concat(type.GetFields(All).Select(field => field.FieldType)))
            if (Arrow(home, used) is { } arrow) yield return arrow;
        foreach (var method in type.GetMethods(All).Cast<MethodBase>().Concat(type.GetConstructors(All)))
        {
            var from = FileOf(method) ?? home;
            foreach (var used in method.GetParameters().Select(parameter => parameter.ParameterType).Append((method as MethodInfo)?.ReturnType))
                if (Arrow(from, used) is { } arrow) yield return arrow;
            foreach (var member in Members(method))
                if (Arrow(from, member) is { } arrow) yield return arrow;
        }
    }

    private (string, string)? Arrow(string? from, MemberInfo? used)
    {
        while (used is Type { HasElementType: true } outer) used = outer.GetElementType();
        if ((used as Type ?? used?.DeclaringType)?.Name.StartsWith('<') == true) return null; // compiler-generated types, which partial types share
        var to = used switch
        {
            Type type => FileOf(type),
            MethodBase method => FileOf(method) ?? FileOf(method.DeclaringType),
            _ => FileOf(used?.DeclaringType),
        };
        return from is null || to is null || from == to ? null : (from, to);
    }

    private string? FileOf(Type? type)
    {
        if (type is null || !_symbols.ContainsKey(type.Assembly)) return null;
        if (type.IsGenericType) type = type.GetGenericTypeDefinition();
        if (_files.TryGetValue(type, out var file)) return file;
        // A type in several files belongs to the one with its name.
        var files = type.GetConstructors(All).Cast<MethodBase>().Concat(type.GetMethods(All)).Select(FileOf).Where(found => found is not null).ToArray();
        return _files[type] = files.FirstOrDefault(found => Path.GetFileNameWithoutExtension(found) == type.Name) ?? files.FirstOrDefault()
            ?? DeclaredFile(type) ?? FileOf(type.DeclaringType);
    }

    private string? FileOf(MethodBase method)
    {
        if (!_symbols.TryGetValue(method.Module.Assembly, out var provider)) return null;
        var symbols = provider.GetMetadataReader();
        var debug = symbols.GetMethodDebugInformation((MethodDefinitionHandle)MetadataTokens.Handle(method.MetadataToken));
        return debug.Document.IsNil ? null : NameOf(symbols, debug.Document);
    }

    private string? DeclaredFile(Type type)
    {
        var symbols = _symbols[type.Assembly].GetMetadataReader();
        foreach (var handle in symbols.GetCustomDebugInformation(MetadataTokens.EntityHandle(type.MetadataToken)))
        {
            var information = symbols.GetCustomDebugInformation(handle);
            if (symbols.GetGuid(information.Kind) != TypeDocuments) continue;
            return NameOf(symbols, MetadataTokens.DocumentHandle(symbols.GetBlobReader(information.Value).ReadCompressedInteger()));
        }
        return null;
    }

    private static string NameOf(MetadataReader symbols, DocumentHandle document) => symbols.GetString(symbols.GetDocument(document).Name);

    /// <summary>Returns all members that the method's code refers to.</summary>
    private static IEnumerable<MemberInfo> Members(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code) yield break;
        var types = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null;
        var arguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (var at = 0; at < code.Length;)
        {
            var operation = OpCodes[code[at] == 0xFE ? (short)(0xFE00 | code[++at]) : code[at]];
            at++;
            if (operation.OperandType is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType &&
                method.Module.ResolveMember(BitConverter.ToInt32(code, at), types, arguments) is { } member) yield return member;
            at += operation.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
