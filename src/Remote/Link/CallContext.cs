using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QVX.Cloud.Shared;

/// <summary>
/// Identifies the caller. Not a C# record: some calls name the player by the secret sign-in id, which a text form must not reveal.
/// </summary>
public sealed class CallContext
{
    /// <summary>The calling player; empty for calls that need no player.</summary>
    public string? PlayerId { get; init; }

    /// <summary>The calling session, in calls that name their aggregate themselves.</summary>
    public string? SessionId { get; init; }

    /// <summary>Identifies the connection, and is known only to it. Set by the link, never by the caller.</summary>
    public string Client { get; init; } = "";

    /// <summary>Returns the text that is sent with a call.</summary>
    public string ToJson()
    {
        var custom = new JObject();
        if (PlayerId is not null) custom[RemoteProtocol.PlayerIdKey] = PlayerId;
        if (SessionId is not null) custom[RemoteProtocol.SessionIdKey] = SessionId;
        return new JObject { ["custom"] = custom }.ToString(Formatting.None);
    }

    /// <param name="client">Identifies the connection that has sent the context.</param>
    public static CallContext FromJson(string? context, string client)
    {
        var custom = string.IsNullOrEmpty(context) ? null : JObject.Parse(context)["custom"] as JObject;
        return new CallContext
        {
            PlayerId = (string?)(custom?[RemoteProtocol.PlayerIdKey] as JValue),
            SessionId = (string?)(custom?[RemoteProtocol.SessionIdKey] as JValue),
            Client = client,
        };
    }
}
