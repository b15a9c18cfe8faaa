namespace QVX.Cloud.Shared.Remote;

/// <summary>Handles errors that the player must be told about.</summary>
public interface IErrorHandler
{
    void Error(Exception exception);
}

/// <summary>
/// Passes errors from any thread to all handlers, each on the thread that registered it. Errors from before the first registration
/// are passed to the first handler.
/// </summary>
public static class ErrorHandleAgent
{
    private static readonly Lock Gate = new();
    private static readonly List<(IErrorHandler Handler, SynchronizationContext? Thread)> Handlers = [];

    /// <summary>Errors from before the first registration; null after it.</summary>
    private static List<Exception>? _early = [];

    public static void RegisterHandler(IErrorHandler handler)
    {
        List<Exception>? early;
        lock (Gate)
        {
            Handlers.Add((handler, SynchronizationContext.Current));
            (early, _early) = (_early, null);
        }
        foreach (var exception in early ?? []) Tell(handler, exception);
    }

    public static void RemoveHandler(IErrorHandler handler)
    {
        lock (Gate) Handlers.RemoveAll(entry => entry.Handler == handler);
    }

    /// <summary>Reports an error. Never throws, as that would hide the error.</summary>
    public static void Error(Exception exception)
    {
        (IErrorHandler Handler, SynchronizationContext? Thread)[] handlers;
        lock (Gate)
        {
            _early?.Add(exception);
            handlers = [.. Handlers];
        }
        // Several games may run in one process: an error on the thread of one is passed only to its own handlers.
        var here = SynchronizationContext.Current;
        if (here is not null && Array.Exists(handlers, entry => entry.Thread == here)) handlers = Array.FindAll(handlers, entry => entry.Thread == here);
        foreach (var (handler, thread) in handlers)
        {
            if (thread is null || thread == here) Tell(handler, exception);
            else thread.Post(_ => Tell(handler, exception), null);
        }
    }

    private static void Tell(IErrorHandler handler, Exception exception)
    {
        try
        {
            handler.Error(exception);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}
