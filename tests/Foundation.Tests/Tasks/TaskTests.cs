using QVX.Cloud.Shared;

namespace QVX.Tests.Tasks;

public class TaskTests
{
    private static readonly Exception Error = new("failed");
    private static readonly Task Failed = Task.FromException(Error);
    private static readonly Task Cancelled = Task.FromCanceled(new CancellationToken(true));

    [Fact]
    public async Task ExecutionBecomesAResult()
    {
        Assert.Same(Error, (await Failed.TryExecute()).Exception);
        Assert.IsAssignableFrom<OperationCanceledException>((await Cancelled.TryExecute()).Exception);
        var result = await Task.FromResult(5).TryExecute();
        Assert.Equal((true, 5), (result.IsSuccess, result.Result));
    }
}
