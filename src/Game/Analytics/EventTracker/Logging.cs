/*
 * Passes the tracker's messages and exceptions to a process-wide set of printers, one after
 * another on the caller's thread, and swaps the immutable set as a whole, so that a running loop
 * keeps the one it began with.
 */
using System.Collections.Immutable;

namespace Lanternfold.EventTracker;

public interface ILogging
{
    void Info(string message, bool important);
    void Error(Exception exception);
}

/// <summary>The tracker's own log. It is discarded unless a printer is installed.</summary>
public static class Logging
{
    private static ImmutableHashSet<ILogging> _printers = [];

    public static IReadOnlyCollection<ILogging> Printers => _printers;
    public static bool IsActive => !_printers.IsEmpty;

    /// <summary>
    /// Update repeats the change when another thread was faster, so no printer gets lost; adding
    /// the same one twice has no effect.
    /// </summary>
    public static void AddPrinter(ILogging printer) => ImmutableInterlocked.Update(ref _printers, static (all, added) => all.Add(added), printer);
    public static void RemovePrinter(ILogging printer) => ImmutableInterlocked.Update(ref _printers, static (all, gone) => all.Remove(gone), printer);
    public static void RemoveAllPrinters() => ImmutableInterlocked.Update(ref _printers, static all => all.Clear());

    public static void Info(string message, bool important)
    {
        foreach (var printer in _printers) printer.Info(message, important);
    }

    public static void Error(Exception exception)
    {
        foreach (var printer in _printers) printer.Error(exception);
    }
}
