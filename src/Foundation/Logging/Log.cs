using System.Collections.Immutable;

namespace QVX.Cloud.Shared.Logger;

/// <summary>
/// Logging for rules, client and server alike: every message goes at once to every installed printer.
/// Without a printer nothing happens.
/// </summary>
public static class Log
{
    // Replaced as a whole, so that a printer can be installed while other threads log.
    private static ImmutableArray<ILogPrinter> _printers = [];

    public static IReadOnlyList<ILogPrinter> Printers => _printers;

    /// <summary>A printer that is installed twice receives every message twice.</summary>
    public static void InstallPrinter(ILogPrinter printer) =>
        ImmutableInterlocked.Update(ref _printers, static (printers, added) => printers.Add(added), printer);

    public static void ClearPrinters() =>
        ImmutableInterlocked.Update(ref _printers, static printers => printers.Clear());

    public static void Debug(string message, object? properties = null) => Info("", message, properties);

    /// <typeparam name="T">The class that logs; its full name becomes the module.</typeparam>
    public static void Debug<T>(string message, object? properties = null) =>
        Info(typeof(T).FullName ?? typeof(T).Name, message, properties);

    public static void Error(Exception exception, object? properties = null)
    {
        foreach (var printer in _printers) printer.Error(exception, properties);
    }

    public static void Error(string text) => Error(new Exception(text), null);

    public static void Assert(bool condition, string message = "Assertion failed")
    {
        if (!condition) Error(message);
    }

    private static void Info(string module, string message, object? properties)
    {
        foreach (var printer in _printers) printer.Info(module, message, properties);
    }
}
