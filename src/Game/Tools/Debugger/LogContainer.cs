using System.Globalization;
using Vantra;

namespace YKDebugger.CodeBase;

/// <summary>Keeps the latest messages of the log. Thread-safe.</summary>
public interface ILogContainer
{
    /// <summary>Oldest first.</summary>
    IReadOnlyList<LogRecord> Records { get; }

    void RegisterLog(string message, string stacktrace, LogKind type);

    /// <summary>Returns the number of records with this message, plus one.</summary>
    int GetCount(string message);

    void Clear();
}

public sealed class LogContainer : ILogContainer
{
    private static readonly CultureInfo Culture = CultureInfo.GetCultureInfo("en-US");

    private readonly YkDebuggerConfig _config;
    private readonly Queue<LogRecord> _records = [];

    public LogContainer(YkDebuggerConfig config)
    {
        _config = config;
        Log.Written += message => RegisterLog(message.Text, message.Stack, message.Kind);
    }

    public IReadOnlyList<LogRecord> Records
    {
        get
        {
            lock (_records) return [.. _records];
        }
    }

    public void RegisterLog(string message, string stacktrace, LogKind type)
    {
        var time = DateTime.Now.ToString("hh:mm:ss.fff dd.MM.yyyy", Culture);
        if (type == LogKind.Debug) type = LogKind.Log; // the debugger's pages do not know this kind
        lock (_records)
        {
            _records.Enqueue(new(Guid.NewGuid().ToString(), type.ToString(), time, message, stacktrace, GetCount(message)));
            while (_records.Count > _config.LogLimit) _records.Dequeue();
        }
    }

    public int GetCount(string message)
    {
        lock (_records) return 1 + _records.Count(record => record.Message == message);
    }

    public void Clear()
    {
        lock (_records) _records.Clear();
    }
}
