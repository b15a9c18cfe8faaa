namespace Vantra;

/// <summary>Calls events whose handlers may have outlived their objects.</summary>
public static class DelegateExtensions
{
    /// <summary>Calls each handler in turn. Handlers whose component or object was destroyed are skipped and logged.</summary>
    public static void Fire(this Action? action)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(action))
            if (IsSafeDelegate(handler)) handler();
    }

    /// <inheritdoc cref="Fire(Action?)"/>
    public static void Fire<T>(this Action<T>? action, T p1)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(action))
            if (IsSafeDelegate(handler)) handler(p1);
    }

    /// <inheritdoc cref="Fire(Action?)"/>
    public static void Fire<T1, T2>(this Action<T1, T2>? action, T1 p1, T2 p2)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(action))
            if (IsSafeDelegate(handler)) handler(p1, p2);
    }

    /// <inheritdoc cref="Fire(Action?)"/>
    public static void Fire<T1, T2, T3>(this Action<T1, T2, T3>? action, T1 p1, T2 p2, T3 p3)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(action))
            if (IsSafeDelegate(handler)) handler(p1, p2, p3);
    }

    /// <inheritdoc cref="Fire(Action?)"/>
    public static void Fire<T1, T2, T3, T4>(this Action<T1, T2, T3, T4>? action, T1 p1, T2 p2, T3 p3, T4 p4)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(action))
            if (IsSafeDelegate(handler)) handler(p1, p2, p3, p4);
    }

    /// <returns>The result of the last handler; the default value when none was called.</returns>
    public static TResult? Fire<TResult>(this Func<TResult>? func)
    {
        var result = default(TResult);
        foreach (var handler in Delegate.EnumerateInvocationList(func))
            if (IsSafeDelegate(handler)) result = handler();
        return result;
    }

    /// <inheritdoc cref="Fire{TResult}(Func{TResult}?)"/>
    public static TResult? Fire<T, TResult>(this Func<T, TResult>? func, T p)
    {
        var result = default(TResult);
        foreach (var handler in Delegate.EnumerateInvocationList(func))
            if (IsSafeDelegate(handler)) result = handler(p);
        return result;
    }

    /// <summary>Calls the handlers without checking whether their objects still exist.</summary>
    public static void CallIfValid(this Action? action) => action?.Invoke();
    public static void CallIfValid<T>(this Action<T>? action, T p1) => action?.Invoke(p1);
    public static void CallIfValid<T1, T2>(this Action<T1, T2>? action, T1 p1, T2 p2) => action?.Invoke(p1, p2);

    /// <summary>Clears the event, then calls its former handlers. A handler that subscribes again meanwhile is called the next time.</summary>
    public static void ClearAndCallCopy(ref Action? action)
    {
        var copy = action;
        action = null;
        copy.Fire();
    }

    public static bool IsSafeDelegate(Delegate handler)
    {
        var method = handler.Method;
        if (handler.Target is EngineObject { IsDestroyed: true })
            Log.Error($"Delegate target was destroyed in native side but exist managed object: {method.Name} {method.DeclaringType}");
        else if (handler.Target is null && !method.IsStatic)
            Log.Error($"Delegate target is null along with not static method: {method.Name} {method.DeclaringType}");
        else
            return true;
        return false;
    }
}
