using System.Reflection;

namespace QVX.Cloud.Shared.Extensions;

/// <summary>
/// <c>TryInvoke</c> calls every handler of an event, even if others fail. Exceptions are
/// logged, wrapped in a <see cref="TargetInvocationException"/>.
/// </summary>
public static class ActionExtensions
{
    public static void TryInvoke(this Action? handlers) => InvokeEach(handlers, handler => handler());

    public static void TryInvoke<T>(this Action<T>? handlers, T argument) =>
        InvokeEach(handlers, handler => handler(argument));

    /// <summary>Also logs the original exception as an entry of its own.</summary>
    public static void TryInvoke<T1, T2>(this Action<T1, T2>? handlers, T1 first, T2 second) =>
        InvokeEach(handlers, handler => handler(first, second), logCause: true);

    public static void TryInvoke<T1, T2, T3>(this Action<T1, T2, T3>? handlers, T1 first, T2 second, T3 third) =>
        InvokeEach(handlers, handler => handler(first, second, third));

    /// <summary>Invokes an optional callback. Exceptions propagate to the caller.</summary>
    public static void SafetyInvoke(this Action? action) => action?.Invoke();
    public static void SafetyInvoke<T>(this Action<T>? action, T first) => action?.Invoke(first);
    public static void SafetyInvoke<T1, T2>(this Action<T1, T2>? action, T1 first, T2 second) => action?.Invoke(first, second);
    public static void SafetyInvoke<T1, T2, T3>(this Action<T1, T2, T3>? action, T1 first, T2 second, T3 third) => action?.Invoke(first, second, third);
    public static void SafetyInvoke<T1, T2, T3, T4>(this Action<T1, T2, T3, T4>? action, T1 first, T2 second, T3 third, T4 fourth) => action?.Invoke(first, second, third, fourth);
    public static void SafetyInvoke<T1, T2, T3, T4, T5>(this Action<T1, T2, T3, T4, T5>? action, T1 first, T2 second, T3 third, T4 fourth, T5 fifth) =>
        action?.Invoke(first, second, third, fourth, fifth);

    private static void InvokeEach<THandler>(THandler? handlers, Action<THandler> invoke, bool logCause = false)
        where THandler : Delegate
    {
        if (handlers is null) return;
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                invoke(handler);
            }
            catch (Exception cause)
            {
                Log.Error(new TargetInvocationException(cause));
                if (logCause) Log.Error(cause);
            }
        }
    }
}
