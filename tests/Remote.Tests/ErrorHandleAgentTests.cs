using QVX.Cloud.Shared.Remote;

namespace QVX.Tests;

[Collection(nameof(RecordedLog))]
public sealed class ErrorHandleAgentTests
{
    [Fact]
    public void HandlersReceiveErrorsInOrderOnTheirOwnThreadEvenIfOthersFail()
    {
        using var log = new RecordedLog();
        var thread = new Mailbox();
        var heard = new List<string>();
        Handler first = new(e => heard.Add($"first {e.Message}")), broken = new(_ => throw new InvalidOperationException("broken handler")),
            last = new(e => heard.Add($"last {e.Message}"));
        ErrorHandleAgent.Error(new Exception("early"));
        try
        {
            thread.Run(() =>
            {
                foreach (var handler in new[] { first, broken, last }) ErrorHandleAgent.RegisterHandler(handler);
            });
            Task.Run(() => ErrorHandleAgent.Error(new Exception("elsewhere"))).Wait();
            Assert.Equal(["first early"], heard);

            thread.Empty();
            thread.Run(() => ErrorHandleAgent.Error(new Exception("here")));
        }
        finally
        {
            foreach (var handler in new[] { first, broken, last }) ErrorHandleAgent.RemoveHandler(handler);
        }

        Assert.Equal(["first early", "first elsewhere", "last elsewhere", "first here", "last here"], heard);
        Assert.Contains("broken handler", log.Text);
    }

    private sealed class Handler(Action<Exception> hear) : IErrorHandler
    {
        public void Error(Exception exception) => hear(exception);
    }

    /// <summary>A thread that runs the work posted to it when the test says so.</summary>
    private sealed class Mailbox : SynchronizationContext
    {
        private readonly Queue<Action> _sent = [];

        public override void Post(SendOrPostCallback callback, object? state) => _sent.Enqueue(() => callback(state));

        public void Empty()
        {
            while (_sent.TryDequeue(out var sent)) sent();
        }

        public void Run(Action action)
        {
            var before = Current;
            SetSynchronizationContext(this);
            try
            {
                action();
            }
            finally
            {
                SetSynchronizationContext(before);
            }
        }
    }
}
