using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Vantra;

/// <summary>
/// Settings as plain JSON: public fields under their exact names in the order of declaration, enumerations as
/// numbers. On reading, unknown members are ignored and missing ones keep the value of a new record.
/// </summary>
public static class PlainJson
{
    private static readonly JsonSerializer Serializer = JsonSerializer.Create(new()
    {
        ContractResolver = new FieldResolver(),
        ObjectCreationHandling = ObjectCreationHandling.Replace, // a list replaces the default one instead of joining it
        Culture = CultureInfo.InvariantCulture,
        MaxDepth = 64,
    });

    public static string Write(object record)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        Serializer.Serialize(text, record);
        return text.ToString();
    }

    /// <exception cref="JsonException">The text is no JSON, or does not fit the record.</exception>
    public static T? Read<T>(string text) => (T?)Read(text, typeof(T));

    public static object? Read(string text, Type type)
    {
        using var reader = new JsonTextReader(new StringReader(text));
        return Serializer.Deserialize(reader, type);
    }

    private sealed class FieldResolver : DefaultContractResolver
    {
        protected override List<MemberInfo> GetSerializableMembers(Type type)
        {
            var members = new List<MemberInfo>();
            for (var level = type; level != null && level != typeof(object); level = level.BaseType)
                members.InsertRange(0, level
                    .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
                    .OrderBy(field => field.MetadataToken));
            return members;
        }
    }
}
