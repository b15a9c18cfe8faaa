using Lanternfold.EventTracker;
using QVX.IAP;
using QVX.SerializationData.Balance.Impl;

namespace QVX;

/// <summary>Learns how the game is played. Without a back end it hears everything and tells nobody.</summary>
public interface IAnalyticsService
{
    /// <summary>There is somebody to tell.</summary>
    bool HasServices { get; }

    IAnalyticsService AddService(YkAnalyticsService service);
    IAnalyticsService AddService(SnowplowAnalyticsService service);

    Task Init();
    void Shutdown();
    Task OnApplicationFocus(bool hasFocus);

    /// <summary>Tells the studio.</summary>
    Task TrackYk(string eventName, IEventAttributes? attributes);

    /// <inheritdoc cref="TrackYk(string, IEventAttributes)"/>
    Task TrackYk(string eventName, DateTime time, IEventAttributes? attributes);

    /// <summary>Tells the publisher.</summary>
    void TrackSnowplow(SnowplowEvent evt);

    /// <summary>Tells whoever counts which advertisement has brought a player.</summary>
    void TrackSingular(string eventName, IReadOnlyDictionary<string, object>? attributes = null);

    void TrackPurchase(StoreProduct product, InAppPurchaseBalance balance, string purchaseId, bool isTest);

    /// <param name="product">Null when the store does not know it.</param>
    void TrackPurchaseFail(StoreProduct? product, InAppPurchaseBalance balance, string reason);
}

public static class AnalyticsOfServices
{
    extension(Services)
    {
        public static IAnalyticsService Analytics => Services.GetOrTwin<IAnalyticsService, AnalyticsService>();
    }
}
