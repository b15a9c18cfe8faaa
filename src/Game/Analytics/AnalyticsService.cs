using Lanternfold.EventTracker;
using QVX.IAP;
using QVX.SerializationData.Balance.Impl;

namespace QVX;

/// <summary>Passes each event to the services that it concerns.</summary>
public sealed class AnalyticsService(IAttribution? attribution) : IAnalyticsService
{
    private SnowplowAnalyticsService? _snowplowAnalytics;
    private YkAnalyticsService? _ykAnalyticsService;
    private bool _isAttributed;

    public AnalyticsService() : this(null) { }

    public bool HasServices => _ykAnalyticsService is not null || _snowplowAnalytics is not null;

    public IAnalyticsService AddService(YkAnalyticsService service)
    {
        _ykAnalyticsService = service;
        return this;
    }

    public IAnalyticsService AddService(SnowplowAnalyticsService service)
    {
        _snowplowAnalytics = service;
        return this;
    }

    /// <summary>Starts all services. One that fails does not stop the others.</summary>
    public async Task Init()
    {
        Services.Updater.Add(new Common.FpsMeter());
        Try(() => _snowplowAnalytics?.Init());
        Try(InitAttribution);
        if (_ykAnalyticsService is not null) await _ykAnalyticsService.Init();
    }

    public void Shutdown()
    {
        _ykAnalyticsService?.Shutdown();
        Try(() => _snowplowAnalytics?.Shutdown());
    }

    public Task OnApplicationFocus(bool hasFocus) => _ykAnalyticsService?.OnApplicationFocus(hasFocus) ?? Task.CompletedTask;

    public Task TrackYk(string eventName, IEventAttributes? attributes) =>
        _ykAnalyticsService?.Track(eventName, attributes) ?? Task.CompletedTask;

    public Task TrackYk(string eventName, DateTime time, IEventAttributes? attributes) =>
        _ykAnalyticsService?.Track(eventName, time, attributes) ?? Task.CompletedTask;

    public void TrackSnowplow(SnowplowEvent evt) => _snowplowAnalytics?.Track(evt);
    public void TrackSingular(string eventName, IReadOnlyDictionary<string, object>? attributes = null) => attribution?.Track(eventName, attributes);

    public void TrackPurchase(StoreProduct product, InAppPurchaseBalance balance, string purchaseId, bool isTest)
    {
        _ykAnalyticsService?.TrySetFirstPaymentDate();
        TrackYk("iap_purchase", new EventAttributes
        {
            { "test", isTest },
            { "offer_id", balance.Name },
            { "purchase_id", purchaseId },
            { "price_usd", balance.Price },
            { "price_localized", product.LocalizedPrice },
            { "currency_code", product.IsoCurrencyCode },
            { "sku", product.Id },
        });
        attribution?.TrackPurchase(product, new Dictionary<string, object> { ["test"] = isTest, ["offer_id"] = balance.Name });
    }

    public void TrackPurchaseFail(StoreProduct? product, InAppPurchaseBalance balance, string reason) => TrackYk("iap_purchase_fail", new EventAttributes
    {
        { "offer_id", balance.Name },
        { "price_usd", balance.Price },
        { "price_localized", product?.LocalizedPrice },
        { "currency_code", product?.IsoCurrencyCode },
        { "sku", product?.Id },
        { "reason", reason },
    });

    /// <summary>Starts the attribution once, as soon as the player is known.</summary>
    private void InitAttribution()
    {
        if (attribution is null || _isAttributed) return;
        if (string.IsNullOrEmpty(Services.User.GameContext?.OrvaneAccount.OrvaneId)) Services.User.OnInitialized += StartAttribution;
        else StartAttribution();
    }

    private void StartAttribution()
    {
        Services.User.OnInitialized -= StartAttribution;
        _isAttributed = true;
        attribution!.Start(Services.User.GameContext?.OrvaneAccount.OrvaneId ?? "");
        Log.Debug("Singular SDK initialised!");
    }

    private static void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}
