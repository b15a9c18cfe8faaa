using QVX.Cloud.Shared.Data;

namespace QVX;

/// <summary>A screen about one car, which the platform in the scene behind it displays.</summary>
public interface IShownCar
{
    /// <summary>Null for an empty platform.</summary>
    CarState? ShownCar { get; }
}
