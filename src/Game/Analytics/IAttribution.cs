using QVX.IAP;

namespace QVX;

/// <summary>Finds out which advertisement has brought a player. Platforms with advertisements provide an implementation; the desktop has none.</summary>
public interface IAttribution
{
    /// <param name="userId">The player's id at the publisher; may be empty.</param>
    void Start(string userId);

    void Track(string eventName, IReadOnlyDictionary<string, object>? arguments);
    void TrackPurchase(StoreProduct product, IReadOnlyDictionary<string, object> arguments);
}
