namespace Vantra;

/// <summary>Raises events so that an exception in one handler does not affect the others.</summary>
internal static class Handlers
{
    /// <summary>Calls all handlers. Exceptions are logged.</summary>
    public static void Raise(Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try { handler(); }
            catch (Exception e) { Log.Error(e, handler.Target as EngineObject); }
        }
    }

    /// <inheritdoc cref="Raise(Action?)"/>
    public static void Raise<T>(Action<T>? handlers, T argument)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try { handler(argument); }
            catch (Exception e) { Log.Error(e, handler.Target as EngineObject); }
        }
    }
}
