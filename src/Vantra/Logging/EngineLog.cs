namespace Vantra;

public enum LogKind { Error, Assert, Warning, Log, Exception }

/// <param name="Stack">Where it happened; empty for plain lines.</param>
public readonly record struct LogMessage(LogKind Kind, string Text, string Stack);

/// <summary>The engine's own log: errors of callbacks, missing assets, what the platform lacks.</summary>
public static class EngineLog
{
    [ThreadStatic] private static List<Delegate>? _busyHandlers;

    /// <summary>Every message, on the thread that logs it.</summary>
    public static event Action<LogMessage>? Written;

    /// <summary>Messages of the game's thread alone; add and remove it there.</summary>
    public static event Action<LogMessage>? WrittenOnGameThread
    {
        add => GameLoop.Current.LogHandlers += value;
        remove => GameLoop.Current.LogHandlers -= value;
    }

    public static void Info(string text) => Write(new(LogKind.Log, text, ""));
    public static void Warning(string text) => Write(new(LogKind.Warning, text, ""));
    public static void Error(string text) => Write(new(LogKind.Error, text, Environment.StackTrace));

    /// <summary>Logs a condition that should have held.</summary>
    public static void Assert(bool condition, string text)
    {
        if (!condition) Write(new(LogKind.Assert, text, Environment.StackTrace));
    }

    /// <param name="source">The component or object whose code failed.</param>
    public static void Exception(Exception error, EngineObject? source = null)
    {
        var place = source is null ? "" : $"{source.Describe()}: ";
        Write(new(LogKind.Exception, $"{place}{error.GetType().Name}: {error.Message}", error.ToString()));
    }

    private static void Write(LogMessage message)
    {
        var line = message.Kind is LogKind.Log ? message.Text : $"{message.Kind}: {message.Text}";
        Console.Error.WriteLine(message.Kind is LogKind.Exception ? $"{line}\n{message.Stack}" : line);
        Tell(Written, message);
        if (GameLoop.IsGameThread) Tell(GameLoop.Current.LogHandlers, message);
    }

    /// <summary>A message that a handler raises goes to all others, but does not come back to it.</summary>
    private static void Tell(Action<LogMessage>? handlers, LogMessage message)
    {
        if (handlers is null) return;
        var busy = _busyHandlers ??= [];
        foreach (var handler in handlers.GetInvocationList().Cast<Action<LogMessage>>())
        {
            if (busy.Contains(handler)) continue;
            busy.Add(handler);
            try { handler(message); }
            catch (Exception e) { Console.Error.WriteLine($"A log handler failed: {e}"); }
            finally { busy.Remove(handler); }
        }
    }
}
