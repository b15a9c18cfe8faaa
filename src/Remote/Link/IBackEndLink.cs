namespace QVX.Cloud.Shared;

/// <summary>All that the client knows of its back end: in the same process, on this machine or in a cloud.</summary>
public interface IBackEndLink
{
    /// <summary>The version of the game that the back end serves.</summary>
    Version AppVersion { get; }

    /// <summary>Where races can be run.</summary>
    IReadOnlyList<string> RaceServerRegions { get; }

    /// <summary>It wants to see how a race on the device was driven, and believes no other victory.</summary>
    bool ChecksRaces => false;

    /// <summary>It hears when a race on the device begins, and gives back what one has cost that never did.</summary>
    bool CallsOffRaces => true;

    /// <summary>Its answers name the player's last event, and are held back for it. Otherwise what a call has done to him is known a little later.</summary>
    bool TellsLastEvent => true;

    /// <summary>The page where players sign in with their accounts at the publisher; null when the back end has none.</summary>
    Uri? SignInPage => null;

    IFunctionInvoker Functions { get; }

    static readonly TimeSpan UsualTimeLimit = TimeSpan.FromSeconds(30);

    /// <summary>After which a call counts as lost.</summary>
    TimeSpan TimeLimit => UsualTimeLimit;

    /// <summary>What the back end tells by itself; for a player under his id.</summary>
    IMessageQueue OpenQueue(string name);
}

/// <summary>Calls one function of the back end.</summary>
public interface IFunctionInvoker
{
    /// <summary>Whether the call is done once, however often it comes.</summary>
    bool KnowsAgain(object? call) => BackEndFunction.KnowsAgain(call);

    /// <param name="function">One of <see cref="BackEndFunction"/>.</param>
    /// <param name="context">JSON text that says who calls, see <see cref="CallContext"/>.</param>
    Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default);
}

/// <param name="FunctionError">Null when the function succeeded; otherwise the payload is its error document.</param>
/// <param name="LastEvent">The number of the player's last event when the call was done; not every back end tells it.</param>
public sealed record FunctionAnswer(byte[] Payload, string? FunctionError = null, long? LastEvent = null)
{
    /// <summary>The <see cref="FunctionError"/> of a call that was understood and turned down: the caller's business, no fault.</summary>
    public const string Refused = "Refused";

    /// <summary>The error type of a refusal: the back end does not know yet who asks.</summary>
    public const string SignedOut = "SignedOut";
}

/// <summary>Messages stay until they are deleted, and may come more than once.</summary>
public interface IMessageQueue
{
    /// <summary>Waits about a second for the first; an empty list when none has come.</summary>
    Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default);

    Task Delete(QueuedMessage message);
}

/// <param name="Receipt">By which the queue knows it again; another one each time that it comes.</param>
/// <param name="Id">The same each time. Null in queues whose messages are never equal.</param>
public sealed record QueuedMessage(string Receipt, string Body, string? Id = null);
