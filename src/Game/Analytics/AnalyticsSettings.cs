using QVX.Cloud.Shared;
using Vantra;

namespace QVX;

/// <summary>Where analytics events are sent. A service without an address is off; as the game is shipped, all are.</summary>
public sealed class AnalyticsSettings
{
    /// <summary>Host of the studio's proxy, with a port if necessary. It is only used over HTTPS.</summary>
    public string ProxyHost = "";

    /// <summary>A secret: the whole value of the header that opens the proxy.</summary>
    public string OriginAuthHeader = "";

    /// <summary>Hosts of the publisher's collectors.</summary>
    public string CollectorHost = "", DevelopmentCollectorHost = "";

    /// <summary>Vendor of the publisher's schemas: a domain name in reverse.</summary>
    public string SchemaVendor = "";

    public static AnalyticsSettings Load() => Assets.Load<AnalyticsSettings>("AnalyticsSettings") ?? new();

    /// <summary>Starts the services once; they continue when another player signs in. With the local back end, players are never tracked.</summary>
    public void Begin(IAnalyticsService analytics, string environment)
    {
        if (AppEnvironment.IsLocal(environment) || analytics.HasServices) return;
        var collector = environment == AppEnvironment.Production ? CollectorHost : DevelopmentCollectorHost;
        if (ProxyHost.Length > 0) analytics.AddService(new YkAnalyticsService(this, environment));
        if (collector.Length > 0) analytics.AddService(new SnowplowAnalyticsService(new Uri($"https://{collector}"), SchemaVendor, environment));
        if (analytics.HasServices) analytics.Init().Forget();
    }
}
