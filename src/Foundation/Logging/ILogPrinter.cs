namespace QVX.Cloud.Shared.Logger;

/// <summary>
/// Where log messages end up. Called on the thread that logs, from several at once; a printer keeps its own
/// errors to itself, or they reach the code that logged.
/// </summary>
public interface ILogPrinter
{
    /// <param name="module">The name of the logging module, or empty.</param>
    /// <param name="context">Extra properties that the caller attaches.</param>
    void Info(string module, string message, object? context);

    void Error(Exception exception, object? context);

    /// <summary>For printers that tell more kinds apart.</summary>
    void Write(LogMessage message)
    {
        if (message.Exception is { } exception) Error(exception, message.Context);
        else Info(message.Module, message.Text, message.Context);
    }
}
