namespace QVX.Tests.Logging;

/// <summary>Records all log messages until it is disposed of. Tests that use it must not run in parallel.</summary>
internal sealed class RecordedLog : ILogPrinter, IDisposable
{
    public List<(string Module, string Message, object? Context)> Infos { get; } = [];
    public List<Exception> Errors { get; } = [];

    public RecordedLog()
    {
        Log.IsDebugEnabled = true;
        Log.InstallPrinter(this);
    }

    public void Dispose()
    {
        Log.ClearPrinters();
        Log.IsDebugEnabled = false;
    }

    public void Info(string module, string message, object? context) => Infos.Add((module, message, context));
    public void Error(Exception exception, object? context) => Errors.Add(exception);
}
