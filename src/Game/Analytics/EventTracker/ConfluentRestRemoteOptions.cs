namespace Lanternfold.EventTracker;

/// <summary>Names of the fields that every event has.</summary>
public sealed record ConfluentRestScheme(string TimestampField, string EventNameField)
{
    public static ConfluentRestScheme Common { get; } = new("client_time", "event_name");
}

public interface IConfluentRestRemoteOptions
{
    string Url { get; }

    /// <summary>A secret: the whole value of the header.</summary>
    string Authorization { get; }

    ConfluentRestScheme Scheme { get; }
}

public readonly struct ConfluentRestRemoteOptions(string topic, string auth, ConfluentRestScheme? scheme, string host, bool secure) : IConfluentRestRemoteOptions
{
    public string Authorization { get; } = auth;
    public ConfluentRestScheme Scheme { get; } = scheme ?? ConfluentRestScheme.Common;
    public string Url { get; } = $"{(secure ? "https" : "http")}://{host}/topics/{topic}";
}
