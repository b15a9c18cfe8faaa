using Vantra;

namespace QVX;

/// <summary>
/// The client's services, all found here: <c>Services.Settings</c>. A service declares its member in its own file:
/// <code>
/// public static partial class Services
/// {
///     public static ClubData Club => Get&lt;ClubData&gt;();
/// }
/// </code>
/// They belong to the game of this thread, so that each test has its own.
/// </summary>
public static partial class Services
{
    private static Registry All => GameLoop.Current.Part<Registry>();

    /// <summary>Puts a service in its place; a test may put in one of its own.</summary>
    /// <typeparam name="T">As the member gives it.</typeparam>
    public static void Set<T>(T service) where T : class => All.Members[typeof(T)] = service;

    /// <exception cref="InvalidOperationException">Nobody has made it yet.</exception>
    internal static T Get<T>() where T : class =>
        Find<T>() ?? throw new InvalidOperationException($"There is no {typeof(T).Name} yet. Services are made when the game starts.");

    internal static T? Find<T>() where T : class => (T?)All.Members.GetValueOrDefault(typeof(T));

    /// <summary>Until the owner puts the real one in, its quiet twin answers.</summary>
    internal static T GetOrTwin<T, TTwin>() where T : class where TTwin : class, T, new()
    {
        if (Find<T>() is { } present) return present;
        T twin = new TTwin();
        Set(twin);
        return twin;
    }

    /// <summary>What needs nobody else is read at its first use.</summary>
    internal static T FindOrLoad<T>(Func<T> load) where T : class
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
