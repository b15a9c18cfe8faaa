using QVX.IAP;

namespace QVX;

/// <summary>Counts which advertisement has brought a player. A platform that sells advertisements brings its own; the desktop has none.</summary>
public interface IAttribution
{
    /// <param name="userId">The player's id at the publisher; may be empty.</param>
    void Start(string userId);

    void Track(string eventName, IReadOnlyDictionary<string, object>? arguments);
    void TrackPurchase(StoreProduct product, IReadOnlyDictionary<string, object> arguments);
}
