using QVX.Cloud.Shared;
using Vantra;

namespace QVX;

/// <summary>Where events go. What has no address is not told anything; as the game is shipped, nobody is.</summary>
public sealed class AnalyticsSettings
{
    /// <summary>The studio's proxy, with a port if need be. It is spoken with over HTTPS alone.</summary>
    public string ProxyHost = "";

    /// <summary>A secret: the whole value of the header that opens the proxy.</summary>
    public string OriginAuthHeader = "";

    /// <summary>The publisher's collectors.</summary>
    public string CollectorHost = "", DevelopmentCollectorHost = "";

    /// <summary>Of the publisher's schemas: a domain written backwards.</summary>
    public string SchemaVendor = "";

    public static AnalyticsSettings Load() => Assets.Load<AnalyticsSettings>("AnalyticsSettings") ?? new();

    /// <summary>Whoever plays on his own machine is not watched, whatever stands here. What has begun goes on when another player signs in.</summary>
    public void Begin(IAnalyticsService analytics, string environment)
    {
        if (AppEnvironment.IsLocal(environment) || analytics.HasServices) return;
        var collector = environment == AppEnvironment.Production ? CollectorHost : DevelopmentCollectorHost;
        if (ProxyHost.Length > 0) analytics.AddService(new YkAnalyticsService(this, environment));
        if (collector.Length > 0) analytics.AddService(new SnowplowAnalyticsService(new Uri($"https://{collector}"), SchemaVendor, environment));
        if (analytics.HasServices) analytics.Init().Forget();
    }
}
