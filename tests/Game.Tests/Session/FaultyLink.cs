using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregates.Commands;
using Vantra;

namespace QVX.Tests.Session;

public enum Fault
{
    None,

    /// <summary>A call never arrives, or an event is lost.</summary>
    Lost,

    /// <summary>The call is processed, but its response is lost.</summary>
    ResponseLost,

    /// <summary>An event is delivered twice.</summary>
    Duplicated,

    /// <summary>Delivered half a second after the others.</summary>
    Delayed,
}

/// <summary>
/// A connection to a back end into which tests can inject faults. Everything happens in frames on the test's own thread, so that each
/// run is the same.
/// </summary>
internal sealed class FaultyLink(IBackEndLink inner) : IBackEndLink, IFunctionInvoker
{
    private const int LateFrames = 30;

    /// <summary>Called for each call, with the name of the function.</summary>
    public Func<string, Fault> OnCall { get; set; } = _ => Fault.None;

    public Func<Fault> OnEvent { get; set; } = () => Fault.None;

    public HttpRequestError ResponseError { get; set; }

    /// <summary>Responses of a different back end, by the names of the calls.</summary>
    public Dictionary<string, string> Answers { get; } = [];

    /// <summary>Whether the connection stalls, in both directions.</summary>
    public bool IsStalled { get; set; }

    public Version AppVersion { get; set; } = inner.AppVersion;
    public Uri? SignInPage => inner.SignInPage;
    public IReadOnlyList<string> RaceServerRegions => inner.RaceServerRegions;
    public bool ChecksRaces => inner.ChecksRaces;
    public bool RefundsUnstartedRaces { get; set; } = inner.RefundsUnstartedRaces;
    public bool ReportsLastEvent { get; set; } = inner.ReportsLastEvent;
    public bool KnowsCallsAgain { get; set; } = true;
    public IFunctionInvoker Functions => this;

    public bool IsIdempotent(object? call) => KnowsCallsAgain ? inner.Functions.IsIdempotent(call) : call is not (INonIdempotentCall or AggregateCommandEnvelop);

    public IMessageQueue OpenQueue(string name) => new Queue(this, inner.OpenQueue(name));

    public async Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        do await Frame.Next(cancellation);
        while (IsStalled);
        var fault = OnCall(function);
        if (fault == Fault.Delayed) await Wait(LateFrames);
        if (fault == Fault.Lost) throw new HttpRequestException("The connection broke.");
        var question = Encoding.UTF8.GetString(payload.Span);
        if (Answers.Keys.FirstOrDefault(question.Contains) is { } call) return new(Encoding.UTF8.GetBytes(Answers[call]));
        var answer = await inner.Functions.Invoke(function, context, payload, cancellation);
        if (fault == Fault.ResponseLost) throw new HttpRequestException(ResponseError, "The connection broke.");
        return ReportsLastEvent ? answer : answer with { LastEvent = null };
    }

    private static async Task Wait(int frames)
    {
        for (var i = 0; i < frames; i++) await Frame.Next();
    }

    private sealed class Queue(FaultyLink link, IMessageQueue inner) : IMessageQueue
    {
        private readonly List<(QueuedMessage Message, int Frame)> _late = [];

        public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
        {
            do await Frame.Next(cancellation);
            while (link.IsStalled);

            var received = new List<QueuedMessage>();
            foreach (var message in Take())
                switch (link.OnEvent())
                {
                    case Fault.Lost: break;
                    case Fault.Duplicated: received.AddRange([message, message]); break;
                    case Fault.Delayed: _late.Add((message, Frame.Number + LateFrames)); break;
                    default: received.Add(message); break;
                }
            received.AddRange(_late.Where(late => late.Frame <= Frame.Number).Select(late => late.Message));
            _late.RemoveAll(late => late.Frame <= Frame.Number);
            return received;
        }

        public Task Delete(QueuedMessage message) => inner.Delete(message);

        /// <summary>Returns the available messages without waiting for more.</summary>
        private IReadOnlyList<QueuedMessage> Take() =>
            inner.Receive(new CancellationToken(canceled: true)) is { IsCompletedSuccessfully: true } received ? received.Result : [];
    }
}
