using QVX.Cloud.Shared.Logger;

namespace QVX.Cloud.Shared.Remote;

/// <summary>Is told of errors that the player must hear of.</summary>
public interface IErrorHandler
{
    void Error(Exception exception);
}

/// <summary>
/// Takes errors from any thread to their handlers, each on the thread that registered it. What happens before there is
/// a handler waits for the first one.
/// </summary>
public static class ErrorHandleAgent
{
    private static readonly Lock Gate = new();
    private static readonly List<(IErrorHandler Handler, SynchronizationContext? Thread)> Handlers = [];
    private static readonly List<Exception> Early = [];

    public static void RegisterHandler(IErrorHandler handler)
    {
        Exception[] early;
        lock (Gate)
        {
            Handlers.Add((handler, SynchronizationContext.Current));
            early = [.. Early];
            Early.Clear();
        }
        foreach (var exception in early) Tell(handler, exception);
    }

    public static void RemoveHandler(IErrorHandler handler)
    {
        lock (Gate) Handlers.RemoveAll(entry => entry.Handler == handler);
    }

    /// <summary>Never fails, or the report would hide the error.</summary>
    public static void Error(Exception exception)
    {
        (IErrorHandler, SynchronizationContext?)[] handlers;
        lock (Gate)
        {
            if (Handlers.Count == 0) Early.Add(exception);
            handlers = [.. Handlers];
        }
        foreach (var (handler, thread) in handlers)
        {
            if (thread is null || thread == SynchronizationContext.Current) Tell(handler, exception);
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
