using System.Reflection;
using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;

namespace QVX.Serialization;

/// <summary>
/// What a record stores: members that hold a value, whoever may set them, and no computed ones. A class marked
/// <c>[JsonObject(MemberSerialization.OptIn)]</c> names its members itself.
/// </summary>
internal sealed class RecordContractResolver : DefaultContractResolver
{
    // Found once a type. Those of a serializer are all asked again for every value.
    private static readonly JsonConverter[] Converters = [new VersionConverter(), new DateTimeUtcConverter(), new ByteArrayConverter()];

    protected override JsonConverter? ResolveContractConverter(Type objectType) =>
        base.ResolveContractConverter(objectType) ?? Array.Find(Converters, converter => converter.CanConvert(objectType));

    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var stored = base.CreateProperty(member, memberSerialization);
        if (member is PropertyInfo property && !stored.HasMemberAttribute)
        {
            if (property.SetMethod is not null) stored.Writable = true;
            else if (!HoldsValue(property)) stored.Ignored = true;
        }

        // Otherwise what is read would be filled into the object that the constructor put there: a list would grow,
        // and a default value that all records share would change for all of them.
        if (stored.Writable) stored.ObjectCreationHandling ??= ObjectCreationHandling.Replace;
        return stored;
    }

    /// <summary>The compiler wrote the getter, so there is a field behind it: a list to be filled, say.</summary>
    private static bool HoldsValue(PropertyInfo property) =>
        property.GetMethod?.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false) == true;
}
