using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Utilities;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Aggregates.Commands;

/// <summary>A command on its way to the back end.</summary>
[Record]
public sealed class AggregateCommandEnvelop
{
    public AggregateCommandEnvelop() { }

    public AggregateCommandEnvelop(string? aggregateAddress, IAggregateCommand command) =>
        (AggregateAddress, Command) = (aggregateAddress, command);

    public string? AggregateAddress { get; set; }

    /// <summary>Unix milliseconds.</summary>
    public long Timestamp { get; set; } = new DateTimeOffset(CloudServerTimeProvider.DefaultTime).ToUnixTimeMilliseconds();

    /// <summary>Also contained in the event with which the back end answers the command.</summary>
    public string CommandId { get; set; } = RandomSource.NewId();

    public IAggregateCommand? Command { get; set; }

    public override string ToString() => $"AggregateAddress: {AggregateAddress}, Timestamp: {Timestamp}, Command: {Command}";
}

/// <summary>The back end's answer to a command.</summary>
[Record]
public sealed class CommandExecutionResult
{
    public bool IsSuccess { get; set; }

    /// <summary>Null on success.</summary>
    public string? Error { get; set; }

    public static CommandExecutionResult Success() => new() { IsSuccess = true };

    /// <summary>Creates a result that contains the exception and all its causes, the outermost first.</summary>
    public static CommandExecutionResult Failure(Exception exception)
    {
        var error = "";
        for (var cause = exception; cause is not null; cause = cause.InnerException)
            error += cause.Message + Environment.NewLine + cause.StackTrace;
        return new CommandExecutionResult { Error = error };
    }
}
