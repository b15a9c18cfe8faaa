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

    protected override IValueProvider CreateMemberValueProvider(MemberInfo member)
    {
        var compiled = base.CreateMemberValueProvider(member);
        return (member as FieldInfo ?? FindField(member)) is { } field ? new FieldValues(field, compiled) : compiled;
    }

    protected override JsonContract CreateContract(Type objectType)
    {
        var contract = base.CreateContract(objectType);
        if (contract.DefaultCreator is not null) contract.DefaultCreator = () => Activator.CreateInstance(contract.CreatedType, nonPublic: true)!;
        return contract;
    }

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

    /// <summary>Behind a property whose accessors both do nothing else.</summary>
    private static FieldInfo? FindField(MemberInfo member) =>
        member is PropertyInfo property && HoldsValue(property) && (property.SetMethod is null || IsGenerated(property.SetMethod))
            ? property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic) : null;

    /// <summary>The compiler wrote the getter, so there is a field behind it: a list to be filled, say.</summary>
    private static bool HoldsValue(PropertyInfo property) => property.GetMethod is { } getter && IsGenerated(getter);

    private static bool IsGenerated(MethodInfo accessor) => accessor.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false);

    /// <summary>
    /// The library compiles code for each member that it meets. Most are met a few times in a run: while the game starts, that took
    /// half of all reading. So a member is reached by its field until it has been met often.
    /// </summary>
    private sealed class FieldValues(FieldInfo field, IValueProvider compiled) : IValueProvider
    {
        private const int Often = 10_000;

        private int _uses;

        public object? GetValue(object target) => IsMetOften() ? compiled.GetValue(target) : field.GetValue(target);

        public void SetValue(object target, object? value)
        {
            if (IsMetOften()) compiled.SetValue(target, value);
            else field.SetValue(target, value);
        }

        private bool IsMetOften() => _uses >= Often || ++_uses >= Often;
    }
}
