using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Vantra;

/// <summary>The authored members of a component's class, base classes first; looked up once per class.</summary>
internal static class AuthoredMembers
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, AuthoredMember[]> Known = new();

    public static AuthoredMember[] Of(Type type) => Known.GetOrAdd(type, static type => [.. Find(type)]);

    private static IEnumerable<AuthoredMember> Find(Type type)
    {
        if (type.BaseType is { } parent)
            foreach (var inherited in Of(parent)) yield return inherited;
        foreach (var member in type.GetMembers(Declared).OrderBy(member => member.MetadataToken))
        {
            if (member is Type) continue; // a nested record that is copied in depth
            if (member.GetCustomAttribute<AuthoredAttribute>(inherit: false) is not { } attribute) continue;
            // An override is reached through the property that it overrides.
            if (member is PropertyInfo { GetMethod: { } getter } && getter.GetBaseDefinition() != getter) continue;
            yield return new(member, attribute.Optional);
        }
    }
}

internal sealed class AuthoredMember(MemberInfo member, bool isOptional)
{
    private readonly FieldInfo? _field = member as FieldInfo;
    private readonly PropertyInfo? _property = member as PropertyInfo;

    public string Name => member.Name;

    /// <summary>Whether the member may not be null. Numbers and colours always have a value.</summary>
    public bool MustBeSet => !isOptional && !(_field?.FieldType ?? _property!.PropertyType).IsValueType;

    public object? Get(object owner) => _field != null
        ? _field.GetValue(owner)
        : _property!.GetValue(owner, BindingFlags.DoNotWrapExceptions, null, null, null);

    public void Set(object owner, object? value)
    {
        if (_field != null) _field.SetValue(owner, value);
        else if (_property!.CanWrite) _property.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
        else if (Get(owner) is IList own && value is IList values) Fill(own, values);
        else throw new InvalidOperationException($"{member.DeclaringType}.{Name} is authored, but has no setter.");
    }

    /// <summary>Fills a list without a setter in place: <c>Rows = { first, second }</c>.</summary>
    private static void Fill(IList own, IList values)
    {
        own.Clear();
        foreach (var value in values) own.Add(value);
    }
}
