namespace QVX.Cloud.Shared;

/// <summary>The outcome of a task as a value.</summary>
public class TaskExecutionResult
{
    private protected TaskExecutionResult(bool isSuccess, Exception? exception) => (IsSuccess, Exception) = (isSuccess, exception);

    public bool IsSuccess { get; }
    public Exception? Exception { get; }

    public static TaskExecutionResult Success() => new(true, null);
    public static TaskExecutionResult Failure(Exception? exception = null) => new(false, exception);
}

public sealed class TaskExecutionResult<T> : TaskExecutionResult
{
    private TaskExecutionResult(bool isSuccess, Exception? exception, T? result) : base(isSuccess, exception) => Result = result;

    public T? Result { get; }

    public static TaskExecutionResult<T> Success(T result) => new(true, null, result);
    public static new TaskExecutionResult<T> Failure(Exception? exception) => new(false, exception, default);
}

public static class TaskExecutionExtensions
{
    /// <summary>Awaits the task without throwing: an exception or a cancellation becomes part of the result.</summary>
    public static async Task<TaskExecutionResult> TryExecute(this Task task)
    {
        try
        {
            await task;
            return TaskExecutionResult.Success();
        }
        catch (Exception e)
        {
            return TaskExecutionResult.Failure(e);
        }
    }

    /// <inheritdoc cref="TryExecute(Task)"/>
    public static async Task<TaskExecutionResult<T>> TryExecute<T>(this Task<T> task)
    {
        try
        {
            return TaskExecutionResult<T>.Success(await task);
        }
        catch (Exception e)
        {
            return TaskExecutionResult<T>.Failure(e);
        }
    }
}
