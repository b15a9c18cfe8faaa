using Lanternfold.EventTracker;
using QVX.IAP;
using QVX.SerializationData.Balance.Impl;

namespace QVX;

/// <summary>Sends events about how the game is played. Without a service, all events are discarded.</summary>
public interface IAnalyticsService
{
    /// <summary>Whether there is a service to send events to.</summary>
    bool HasServices { get; }

    IAnalyticsService AddService(YkAnalyticsService service);
    IAnalyticsService AddService(SnowplowAnalyticsService service);

    Task Init();
    void Shutdown();
    Task OnApplicationFocus(bool hasFocus);

    /// <summary>Sends an event to the studio.</summary>
    Task TrackYk(string eventName, IEventAttributes? attributes);

    /// <inheritdoc cref="TrackYk(string, IEventAttributes)"/>
    Task TrackYk(string eventName, DateTime time, IEventAttributes? attributes);

    /// <summary>Sends an event to the publisher.</summary>
    void TrackSnowplow(SnowplowEvent evt);

    /// <summary>Sends an event to the service that finds out which advertisement has brought a player.</summary>
    void TrackSingular(string eventName, IReadOnlyDictionary<string, object>? attributes = null);

    void TrackPurchase(StoreProduct product, InAppPurchaseBalance balance, string purchaseId, bool isTest);

    /// <param name="product">Null when the store does not know it.</param>
    void TrackPurchaseFail(StoreProduct? product, InAppPurchaseBalance balance, string reason);
}

public static class AnalyticsOfServices
{
    extension(Services)
    {
        public static IAnalyticsService Analytics => Services.GetOrCreate<IAnalyticsService, AnalyticsService>();
    }
}
