namespace QVX.Cloud.Shared.Logger;

/// <summary>
/// Receives log messages. Called concurrently, on the threads that log. A printer must not
/// throw, because its exceptions would reach the code that logged.
/// </summary>
public interface ILogPrinter
{
    /// <param name="module">The name of the logging module, or empty.</param>
    /// <param name="context">Extra properties that the caller attaches.</param>
    void Info(string module, string message, object? context);

    void Error(Exception exception, object? context);

    /// <summary>Writes a message of any kind; override it to tell more kinds apart than errors and everything else.</summary>
    void Write(LogMessage message)
    {
        if (message.Exception is { } exception) Error(exception, message.Context);
        else Info(message.Module, message.Text, message.Context);
    }
}
