using QVX.Serialization;

namespace QVX.Cloud.Shared;

/// <summary>All classes of the game that can be created and carry the marker interface.</summary>
public static class MarkedTypesLocator<TMarker>
{
    public static readonly IReadOnlyList<Type> Types =
        [.. GameTypes.All.Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(TMarker)))];
}
