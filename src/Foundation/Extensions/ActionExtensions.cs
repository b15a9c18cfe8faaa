using System.Reflection;
using QVX.Cloud.Shared.Logger;

namespace QVX.Cloud.Shared.Extensions;

/// <summary>
/// Calls every handler of an event, whatever happens in the others. Their errors are logged, wrapped in a
/// <see cref="TargetInvocationException"/>.
/// </summary>
public static class ActionExtensions
{
    public static void TryInvoke(this Action? handlers) => InvokeEach(handlers, handler => handler());

    public static void TryInvoke<T>(this Action<T>? handlers, T argument) =>
        InvokeEach(handlers, handler => handler(argument));

    /// <summary>Logs the cause of an error as an entry of its own, too.</summary>
    public static void TryInvoke<T1, T2>(this Action<T1, T2>? handlers, T1 first, T2 second) =>
        InvokeEach(handlers, handler => handler(first, second), logCause: true);

    public static void TryInvoke<T1, T2, T3>(this Action<T1, T2, T3>? handlers, T1 first, T2 second, T3 third) =>
        InvokeEach(handlers, handler => handler(first, second, third));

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
