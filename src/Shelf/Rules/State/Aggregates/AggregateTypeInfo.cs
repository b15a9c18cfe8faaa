using System.Reflection;

namespace QVX.Cloud.Shared.Aggregates;

/// <summary>How many stored versions of an aggregate's state a back end keeps.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KeepVersionsAttribute(long count) : Attribute
{
    public long Count { get; } = count;
}

public static class AggregateTypeInfo<T>
{
    public static Type Type => typeof(T);

    public static KeepVersionsAttribute? KeepVersions { get; } = typeof(T).GetCustomAttribute<KeepVersionsAttribute>();
}
