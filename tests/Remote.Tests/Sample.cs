using System.Reflection;
using Newtonsoft.Json.Linq;
using QVX.Cloud.Shared;

namespace QVX.Tests;

/// <summary>Fills records with sample values, different for each member. Types that belong to the rules are left empty.</summary>
internal sealed class Sample
{
    private int _count;

    /// <summary>All texts used so far.</summary>
    public List<string> Texts { get; } = [];

    public object Of(Type type)
    {
        var constructor = type.GetConstructors().OrderByDescending(candidate => candidate.GetParameters().Length).First();
        var parameters = constructor.GetParameters();
        var instance = constructor.Invoke([.. parameters.Select(parameter => Value(parameter.ParameterType))]);
        foreach (var property in type.GetProperties().Where(property => property.SetMethod?.IsPublic == true))
            if (!parameters.Any(parameter => property.Name.Equals(parameter.Name, StringComparison.OrdinalIgnoreCase)))
                property.SetValue(instance, Value(property.PropertyType));
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
            field.SetValue(instance, Value(field.FieldType));
        return instance;
    }

    private object? Value(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        var number = ++_count;
        if (type == typeof(string)) return Text(number);
        if (type == typeof(bool)) return true;
        if (type == typeof(DateTime)) return DateTime.UnixEpoch.AddDays(number);
        if (type == typeof(DateTimeOffset)) return new DateTimeOffset(2026, 1, number, 0, 0, 0, TimeSpan.FromHours(2));
        if (type.IsEnum) return Enum.GetValues(type).GetValue(Enum.GetValues(type).Length - 1);
        if (type.IsPrimitive) return Convert.ChangeType(number, type);
        if (type.IsAssignableTo(typeof(JToken)) || type == typeof(JToken)) return new JObject { ["at"] = Text(number) };
        if (type.IsArray) return List(type.GetElementType()!).ToArray(type.GetElementType()!);
        if (type.IsGenericType) return List(type.GetGenericArguments()[0]).ToList(type.GetGenericArguments()[0]);
        return type.Assembly == typeof(IBackEndLink).Assembly ? Of(type) : type.IsValueType ? Activator.CreateInstance(type) : null;
    }

    private string Text(int number)
    {
        Texts.Add($"text {number}");
        return Texts[^1];
    }

    private object?[] List(Type element) => Value(element) is { } value ? [value] : [];
}

file static class Lists
{
    public static Array ToArray(this object?[] values, Type element)
    {
        var array = Array.CreateInstance(element, values.Length);
        values.CopyTo(array, 0);
        return array;
    }

    public static object ToList(this object?[] values, Type element) =>
        Activator.CreateInstance(typeof(List<>).MakeGenericType(element), values.ToArray(element))!;
}
