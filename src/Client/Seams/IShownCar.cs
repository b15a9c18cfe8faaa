using QVX.Cloud.Shared.Data;

namespace QVX;

/// <summary>A screen that is about one car. The platform in the scene behind shows it.</summary>
public interface IShownCar
{
    /// <summary>Null for an empty platform.</summary>
    CarState? ShownCar { get; }
}
