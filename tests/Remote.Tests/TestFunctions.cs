/*
 * Stands in for the back end in tests of RemoteConnection: Connect hands this object to a
 * connection, whose requests then reach Invoke, are recorded in Calls and get their answer from
 * the delegate given to the constructor.
 */
using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote;

namespace QVX.Tests;

/// <summary>A fake back end. It responds as the test specifies, and records all calls.</summary>
internal sealed class TestFunctions(Func<TestFunctions.Call, Task<FunctionAnswer>> answer) : IFunctionInvoker
{
    public static readonly FunctionAnswer Nothing = Text("null");

    private readonly Lock _gate = new();

    public TestFunctions() : this(_ => Task.FromResult(Nothing)) { }

    public List<Call> Calls { get; } = [];
    public List<Exception> Failures { get; } = [];

    public Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        var call = new Call(function, CallContext.FromJson(context, ""), Encoding.UTF8.GetString(payload.Span));
        // The call is recorded before the delegate runs, so a test also finds calls whose answer
        // throws. The lock lets calls from several threads share the list and is released before
        // the delegate, which may take long.
        lock (_gate) Calls.Add(call);
        return answer(call);
    }

    /// <summary>
    /// Connections made here report to the same Failures list.
    /// </summary>
    public RemoteConnection Connect(TimeProvider? time = null) =>
        new(this) { Failed = Failures.Add, Time = time ?? TimeProvider.System, SessionId = "session" };

    public static FunctionAnswer Text(string text, string? error = null) => new(Encoding.UTF8.GetBytes(text), error);

    public static FunctionAnswer Record<T>(T record) => new(RemoteProtocol.CreateRemoteSerializer().SerializeAsArray(record));

    public sealed record Call(string Function, CallContext Context, string Payload);
}
