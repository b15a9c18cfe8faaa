using Vantra;

namespace QVX;

/// <summary>Calls events whose handlers may have outlived their objects.</summary>
public static class DelegateExtensions
{
    /// <summary>Calls each handler in turn; one whose component or object was destroyed is left out and reported.</summary>
    public static void Fire(this Action? action)
    {
        if (action is null) return;
        foreach (var handler in Delegate.EnumerateInvocationList(action))
            if (IsSafeDelegate(handler)) handler();
    }

    /// <inheritdoc cref="Fire(Action?)"/>
    public static void Fire<T>(this Action<T>? action, T argument)
    {
        if (action is null) return;
        foreach (var handler in Delegate.EnumerateInvocationList(action))
            if (IsSafeDelegate(handler)) handler(argument);
    }

    /// <summary>A handler that subscribes again is called the next time.</summary>
    public static void ClearAndCallCopy(ref Action? action)
    {
        var copy = action;
        action = null;
        copy.Fire();
    }

    public static bool IsSafeDelegate(Delegate handler)
    {
        if (handler.Target is not EngineObject { IsDestroyed: true }) return true;
        EngineLog.Error($"The target of a handler was destroyed: {handler.Method.DeclaringType}.{handler.Method.Name}");
        return false;
    }
}
