using System.Text;

namespace QVX.Tests;

/// <summary>Records all log messages until it is disposed of. Tests that use it must not run in parallel.</summary>
internal sealed class RecordedLog : ILogPrinter, IDisposable
{
    private readonly StringBuilder _text = new();

    public RecordedLog()
    {
        Log.IsDebugEnabled = true;
        Log.InstallPrinter(this);
    }

    public string Text
    {
        get
        {
            lock (_text) return _text.ToString();
        }
    }

    public void Dispose()
    {
        Log.ClearPrinters();
        Log.IsDebugEnabled = false;
    }

    public void Info(string module, string message, object? context) => Add(message);
    public void Error(Exception exception, object? context) => Add(exception.ToString());

    private void Add(string line)
    {
        lock (_text) _text.AppendLine(line);
    }
}
