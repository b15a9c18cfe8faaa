using QVX.SerializationData.Items;

namespace QVX.UI;

/// <summary>A service that the player could have for a car.</summary>
/// <param name="From">The car's condition, in percent.</param>
/// <param name="To">What it would have then.</param>
/// <param name="Cost">Null for the free one.</param>
/// <param name="IsShown">Off for what is not for this car, or not now.</param>
/// <param name="IsAvailable">Off where it would bring nothing, or cannot be paid.</param>
public sealed record ServiceOffer(int From, int To, TimeSpan Duration, ItemAmount? Cost, bool IsShown, bool IsAvailable);
