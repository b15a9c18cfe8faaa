namespace QVX.Cloud.Shared.Remote.Local;

// Messages between processes on one machine, in plain JSON.

/// <param name="Id">Another one each time, also for a retry.</param>
/// <param name="Abandoned">Earlier requests that the client no longer waits for. The server ignores those that arrive later.</param>
internal sealed record LocalLambdaInvokeRequest(string FunctionName, byte[] Payload, string? LambdaContext, Guid? Id = null, Guid[]? Abandoned = null);

/// <param name="FunctionError">Null unless the payload is an error document.</param>
/// <param name="LastEvent">See <see cref="FunctionAnswer"/>.</param>
internal sealed record LocalLambdaInvokeResponse(byte[]? Payload, string? FunctionError = null, long? LastEvent = null);

/// <summary>Describes a back end to clients that have not signed in yet.</summary>
internal sealed record LocalAbout(Version AppVersion, string[] RaceServerRegions, string Content, bool ChecksRaces = false, bool HasPublisher = false);

/// <summary>Names a queue, and one of its messages if that is to be deleted.</summary>
/// <param name="Id">Identifies a request for messages. A retry has the same id, and gets the same messages.</param>
internal sealed record LocalQueueRequest(string Queue, QueuedMessage? Message = null, Guid? Id = null);

/// <summary>Functions of the transport itself, in addition to those of the back end.</summary>
internal static class LocalFunction
{
    public const string About = "about";
    public const string Receive = "events-receive";
    public const string Delete = "events-delete";

    /// <summary>The header by which the back end recognises a connection.</summary>
    public const string ClientHeader = "X-Client";
}
