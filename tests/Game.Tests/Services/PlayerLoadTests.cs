using Vantra;

namespace QVX.Tests;

public sealed class PlayerLoadTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly Queue<(string PlayerId, TaskCompletionSource Answer)> _asked = [];
    private readonly PlayerDataLoader _load;
    private string _taken = "";

    public PlayerLoadTests() => _load = new(async playerId =>
    {
        var answer = new TaskCompletionSource();
        _asked.Enqueue((playerId, answer));
        await answer.Task;
        return () => _taken += playerId;
    }, () => _taken = "");

    public void Dispose() => _loop.Dispose();

    private void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += .1) _loop.Step(.1, draws: false);
    }

    [Fact]
    public void AFailureIsReportedAndRetried()
    {
        _load.Request("a");
        var (first, pauses) = (_load.AwaitInit(), new[] { 1, 2, 4, 8, 16, 30, 30 });
        foreach (var pause in pauses)
        {
            _asked.Dequeue().Answer.SetException(new InvalidOperationException("no answer"));
            Run(pause - .3);
            Assert.Empty(_asked);
            Run(.6);
        }
        Assert.Equal("no answer", Assert.Throws<InvalidOperationException>(first.GetAwaiter().GetResult).Message);

        var second = _load.AwaitInit();
        _asked.Dequeue().Answer.SetResult();
        Run(40);
        Assert.Equal((true, "a", 0), (second.IsCompletedSuccessfully, _taken, _asked.Count));
    }

    [Fact]
    public void SeveralRequestsDuringALoadCauseOneMore()
    {
        for (var i = 0; i < 4; i++) _load.Request("a");
        _asked.Dequeue().Answer.SetResult();
        Run(1);
        _asked.Dequeue().Answer.SetResult();
        Run(1);
        Assert.Equal(("aa", 0), (_taken, _asked.Count));
    }

    [Fact]
    public void DataOfThePreviousPlayerIsNeverUsed()
    {
        _load.Request("a");
        _asked.Dequeue().Answer.SetResult();
        Run(1);
        _load.Request("a");
        _load.Request("b");
        Assert.Equal((false, ""), (_load.IsDone, _taken));
        _asked.Dequeue().Answer.SetResult();
        Run(1);
        Assert.Equal("", _taken);
        _asked.Dequeue().Answer.SetResult();
        Run(1);
        Assert.Equal("b", _taken);
    }
}
