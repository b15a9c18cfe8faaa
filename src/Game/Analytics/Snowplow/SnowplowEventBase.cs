using QVX.Cloud.Shared;

namespace QVX;

public abstract class SnowplowEventBase : AnalyticEvent
{
    public abstract string SchemaVersion { get; }

    public static Version Version => Version.Parse(AppConfig.Version);

    /// <summary>Identifies the build; only released ones have a number.</summary>
    public static string Changelist => AppConfig.Environment == AppEnvironment.Production ? Version.ToString(3) : "0.0.CL";

    protected void Send(OrderedDictionary<string, object?> data) => Services.Analytics.TrackSnowplow(new SnowplowEvent(EventName, SchemaVersion, data));
}
