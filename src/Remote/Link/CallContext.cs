using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QVX.Cloud.Shared;

/// <summary>
/// Who calls. It holds secrets (the id that a player signs in with is the caller of some calls), so it has no text form.
/// </summary>
public sealed class CallContext
{
    /// <summary>Of player calls; empty for calls that need no player.</summary>
    public string? PlayerId { get; init; }

    /// <summary>Of calls that name their aggregate themselves.</summary>
    public string? SessionId { get; init; }

    /// <summary>Known to one connection only. The link sets it, the caller has no say in it.</summary>
    public string Client { get; init; } = "";

    /// <summary>As it travels with a call.</summary>
    public string ToJson()
    {
        var custom = new JObject();
        if (PlayerId is not null) custom[RemoteProtocol.PlayerIdKey] = PlayerId;
        if (SessionId is not null) custom[RemoteProtocol.SessionIdKey] = SessionId;
        return new JObject { ["custom"] = custom }.ToString(Formatting.None);
    }

    /// <param name="client">Of the connection that the context came over.</param>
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
