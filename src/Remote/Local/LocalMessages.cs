namespace QVX.Cloud.Shared.Remote.Local;

// What travels between processes on one machine, in plain JSON.

internal sealed record LocalLambdaInvokeRequest(string FunctionName, byte[] Payload, string? LambdaContext);

/// <param name="FunctionError">Tells an error document from an answer.</param>
/// <param name="LastEvent">See <see cref="FunctionAnswer"/>, as the others.</param>
internal sealed record LocalLambdaInvokeResponse(byte[]? Payload, string? FunctionError = null, long? LastEvent = null);

/// <summary>Says what a back end is before anybody signs in.</summary>
internal sealed record LocalAbout(Version AppVersion, string[] RaceServerRegions, string Content, bool ChecksRaces = false, bool HasPublisher = false);

/// <summary>Names a queue, and one of its messages if that is to be deleted.</summary>
internal sealed record LocalQueueRequest(string Queue, QueuedMessage? Message = null);

/// <summary>Functions of the wire itself, beside those of the back end.</summary>
internal static class LocalFunction
{
    public const string About = "about";
    public const string Receive = "events-receive";
    public const string Delete = "events-delete";

    /// <summary>The header by which the back end knows the connection again.</summary>
    public const string ClientHeader = "X-Client";
}
