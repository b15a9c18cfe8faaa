namespace QVX.Cloud.Shared;

/// <summary>Connects the client to its back end, which runs in the same process, on this machine or in a cloud.</summary>
public interface IBackEndLink
{
    /// <summary>The version of the game that the back end serves.</summary>
    Version AppVersion { get; }

    /// <summary>Where races can be run.</summary>
    IReadOnlyList<string> RaceServerRegions { get; }

    /// <summary>Whether the back end accepts victories in races on the device only after a replay.</summary>
    bool ChecksRaces => false;

    /// <summary>Whether the back end refunds races on the device that never began. It must be told when one begins.</summary>
    bool RefundsUnstartedRaces => true;

    /// <summary>Whether answers name the player's last event, and are held back until it has arrived. If not, a call's effects show a little later.</summary>
    bool ReportsLastEvent => true;

    /// <summary>The page where players sign in with their accounts at the publisher; null when the back end has none.</summary>
    Uri? SignInPage => null;

    IFunctionInvoker Functions { get; }

    static readonly TimeSpan DefaultTimeLimit = TimeSpan.FromSeconds(30);

    /// <summary>After which a call counts as lost.</summary>
    TimeSpan TimeLimit => DefaultTimeLimit;

    /// <summary>Checks that the back end still has the content that it had when the client connected: a server may have been updated since.</summary>
    /// <exception cref="Remote.RemoteException">The content differs, so both sides would get different results.</exception>
    Task CheckContent() => Task.CompletedTask;

    /// <summary>Opens a queue of events from the back end. A player's queue is named by the player's id.</summary>
    IMessageQueue OpenQueue(string name);
}

/// <summary>Calls one function of the back end.</summary>
public interface IFunctionInvoker
{
    /// <summary>Whether the call is idempotent: executed once, however often it is sent.</summary>
    bool IsIdempotent(object? call) => BackEndFunction.IsIdempotent(call);

    /// <param name="function">One of <see cref="BackEndFunction"/>.</param>
    /// <param name="context">JSON text that says who calls, see <see cref="CallContext"/>.</param>
    Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default);
}

/// <param name="FunctionError">Null when the function succeeded; otherwise the payload is its error document.</param>
/// <param name="LastEvent">The number of the player's last event after the call; null if the back end does not send it.</param>
public sealed record FunctionAnswer(byte[] Payload, string? FunctionError = null, long? LastEvent = null)
{
    /// <summary>The <see cref="FunctionError"/> of a call that was understood but refused. This is a regular outcome, not a failure.</summary>
    public const string Refused = "Refused";

    /// <summary>The error type of a refusal because the caller has not signed in.</summary>
    public const string SignedOut = "SignedOut";
}

/// <summary>A queue whose messages stay until they are deleted, and may be delivered more than once.</summary>
public interface IMessageQueue
{
    /// <summary>Returns the next messages. Waits about a second for the first; an empty list when none has arrived.</summary>
    Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default);

    Task Delete(QueuedMessage message);
}

/// <param name="Receipt">Identifies this delivery of the message; another one each time.</param>
/// <param name="Id">Identifies the message on every delivery. Null in queues whose messages are never equal.</param>
public sealed record QueuedMessage(string Receipt, string Body, string? Id = null);
