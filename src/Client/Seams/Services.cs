using Vantra;

namespace QVX;

/// <summary>
/// The client's service locator: <c>Services.Settings</c>. A service declares its property in its own file:
/// <code>
/// public static partial class Services
/// {
///     public static ClubData Club => Get&lt;ClubData&gt;();
/// }
/// </code>
/// Services belong to the game loop of the current thread, so that each test has its own.
/// </summary>
public static partial class Services
{
    private static Registry All => GameLoop.Current.Part<Registry>();

    /// <summary>Registers a service, or replaces it. Tests may register their own.</summary>
    /// <typeparam name="T">The type of the service's property.</typeparam>
    public static void Set<T>(T service) where T : class => All.Members[typeof(T)] = service;

    /// <exception cref="InvalidOperationException">The service is not registered yet.</exception>
    internal static T Get<T>() where T : class =>
        Find<T>() ?? throw new InvalidOperationException($"{typeof(T).Name} is not available yet: services are created when the game starts.");

    internal static T? Find<T>() where T : class => (T?)All.Members.GetValueOrDefault(typeof(T));

    /// <summary>Returns a service. If none is registered yet, creates and registers the default implementation.</summary>
    internal static T GetOrCreate<T, TTwin>() where T : class where TTwin : class, T, new()
    {
        if (Find<T>() is { } present) return present;
        T created = new TTwin();
        Set(created);
        return created;
    }

    /// <summary>Returns a service, loading it on first use.</summary>
    internal static T GetOrLoad<T>(Func<T> load) where T : class
    {
        if (Find<T>() is { } present) return present;
        var loaded = load();
        Set(loaded);
        return loaded;
    }

    private sealed class Registry
    {
        public Dictionary<Type, object> Members { get; } = [];
    }
}
