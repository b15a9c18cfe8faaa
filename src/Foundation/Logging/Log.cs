using System.Collections.Immutable;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace QVX.Cloud.Shared.Logger;

/// <summary>
/// The log of the game, its rules and its servers. Passes every message immediately to all installed printers and to the
/// handlers of <see cref="Written"/>. A message's module is the name of the file that logs it.
/// </summary>
public static class Log
{
    // Replaced as a whole, so that a printer can be installed while other threads log.
    private static ImmutableArray<ILogPrinter> _printers = [];

    [ThreadStatic] private static List<Delegate>? _busyHandlers;

    /// <summary>Raised for every message, on the thread that logs it.</summary>
    public static event Action<LogMessage>? Written;

    /// <summary>
    /// Whether debug messages are logged. If not, the text of <see cref="Debug(DebugInterpolatedStringHandler, object?, string)"/> is not even built.
    /// </summary>
    public static bool IsDebugEnabled { get; set; }

    public static IReadOnlyList<ILogPrinter> Printers => _printers;

    /// <summary>A printer that is installed twice receives every message twice.</summary>
    public static void InstallPrinter(ILogPrinter printer) =>
        ImmutableInterlocked.Update(ref _printers, static (printers, added) => printers.Add(added), printer);

    public static void ClearPrinters() =>
        ImmutableInterlocked.Update(ref _printers, static printers => printers.Clear());

    /// <summary>Logs a step that is only of interest when looking for an error.</summary>
    public static void Debug(DebugInterpolatedStringHandler message, object? properties = null, [CallerFilePath] string file = "")
    {
        if (IsDebugEnabled) Write(LogKind.Debug, message.ToStringAndClear(), properties, file);
    }

    public static void Debug(string message, object? properties = null, [CallerFilePath] string file = "")
    {
        if (IsDebugEnabled) Write(LogKind.Debug, message, properties, file);
    }

    /// <typeparam name="T">The type whose full name is logged as the module.</typeparam>
    public static void Debug<T>(string message, object? properties = null)
    {
        if (IsDebugEnabled) Write(new(LogKind.Debug, message, "") { Module = typeof(T).FullName ?? typeof(T).Name, Context = properties });
    }

    /// <summary>Logs a notable event. A whole session should produce only a few of them.</summary>
    public static void Info(string message, [CallerFilePath] string file = "") => Write(LogKind.Log, message, null, file);

    public static void Warning(string message, [CallerFilePath] string file = "") => Write(LogKind.Warning, message, null, file);

    /// <param name="exception">What went wrong.</param>
    /// <param name="properties">What the failing code belongs to, such as a component.</param>
    /// <param name="file">Supplied by the compiler.</param>
    public static void Error(Exception exception, object? properties = null, [CallerFilePath] string file = "") =>
        Write(new(LogKind.Exception, $"{(properties is null ? "" : $"{properties}: ")}{exception.GetType().Name}: {exception.Message}", exception.ToString())
        {
            Module = GetModule(file), Context = properties, Exception = exception,
        });

    public static void Error(string text, [CallerFilePath] string file = "") => Write(LogKind.Error, text, file);

    /// <summary>Logs an assertion failure if the condition is false.</summary>
    public static void Assert(bool condition, string message = "Assertion failed", [CallerFilePath] string file = "")
    {
        if (!condition) Write(LogKind.Assert, message, file);
    }

    /// <summary>
    /// Calls every handler, even if others fail. A message that a handler logs
    /// itself goes to all other handlers, but not back to it.
    /// </summary>
    public static void InvokeHandlers(Action<LogMessage>? handlers, LogMessage message)
    {
        if (handlers is null) return;
        var busy = _busyHandlers ??= [];
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            if (busy.Contains(handler)) continue;
            busy.Add(handler);
            try { handler(message); }
            catch (Exception e) { Console.Error.WriteLine($"A log handler failed: {e}"); }
            finally { busy.Remove(handler); }
        }
    }

    private static void Write(LogKind kind, string text, string file) =>
        Write(new(kind, text, GetStack()) { Module = GetModule(file), Exception = new(text) });

    private static void Write(LogKind kind, string text, object? properties, string file) =>
        Write(new(kind, text, "") { Module = GetModule(file), Context = properties });

    private static void Write(LogMessage message)
    {
        foreach (var printer in _printers) printer.Write(message);
        InvokeHandlers(Written, message);
    }

    /// <summary>Returns the stack trace of the code that logs, without the frames of this class.</summary>
    private static string GetStack() =>
        new StackTrace(new StackTrace(fNeedFileInfo: true).GetFrames().SkipWhile(static frame => frame.GetMethod()?.DeclaringType == typeof(Log))).ToString().TrimEnd();

    private static string GetModule(string file) => Path.GetFileNameWithoutExtension(file);
}
