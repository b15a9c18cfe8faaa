namespace QVX.Cloud.Shared.Remote;

/// <summary>Is told of errors that the player must hear of.</summary>
public interface IErrorHandler
{
    void Error(Exception exception);
}

/// <summary>
/// Takes errors from any thread to their handlers, each on the thread that registered it. What happens before there was
/// any handler waits for the first.
/// </summary>
public static class ErrorHandleAgent
{
    private static readonly Lock Gate = new();
    private static readonly List<(IErrorHandler Handler, SynchronizationContext? Thread)> Handlers = [];

    /// <summary>Null since there was a handler.</summary>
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

    /// <summary>Never fails, or the report would hide the error.</summary>
    public static void Error(Exception exception)
    {
        (IErrorHandler Handler, SynchronizationContext? Thread)[] handlers;
        lock (Gate)
        {
            _early?.Add(exception);
            handlers = [.. Handlers];
        }
        // What happens on the thread of one game is no other game's business.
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
