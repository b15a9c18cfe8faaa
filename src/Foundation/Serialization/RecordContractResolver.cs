using System.Reflection;
using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace QVX.Serialization;

/// <summary>
/// What a record stores: members that hold a value, whoever may set them, and no computed ones. A class marked
/// <c>[JsonObject(MemberSerialization.OptIn)]</c> names its members itself.
/// </summary>
internal sealed class RecordContractResolver : DefaultContractResolver
{
    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var stored = base.CreateProperty(member, memberSerialization);
        if (member is not PropertyInfo property || stored.HasMemberAttribute) return stored;

        if (property.SetMethod is not null) stored.Writable = true;
        else if (!HoldsValue(property)) stored.Ignored = true;
        return stored;
    }

    /// <summary>The compiler wrote the getter, so there is a field behind it: a list to be filled, say.</summary>
    private static bool HoldsValue(PropertyInfo property) =>
        property.GetMethod?.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false) == true;
}
