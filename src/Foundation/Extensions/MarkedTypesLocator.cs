using QVX.Serialization;

namespace QVX.Cloud.Shared;

/// <summary>Finds all classes of the game that implement the marker interface and are not abstract.</summary>
public static class MarkedTypesLocator<TMarker>
{
    public static readonly IReadOnlyList<Type> Types =
        [.. GameTypes.All.Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(TMarker)))];
}
