using System.Collections.Concurrent;
using System.Reflection;

namespace Vantra;

/// <summary>Marks a field that <see cref="DependencyInjector.Inject"/> sets to the singleton of the field's type.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectAttribute : Attribute;

/// <summary>
/// Creates and holds the singletons of a game, one per type. Each is created when it is first requested, with its own
/// dependencies in its marked fields, and disposed with the game.
/// </summary>
public static class DependencyInjector
{
    private const BindingFlags OwnMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, FieldInfo[]> CachedFields = new();

    /// <summary>Stands for a singleton that is still being created, to detect cycles.</summary>
    private static readonly object Placeholder = new();

    private static Registry Current => GameLoop.Current.Part<Registry>();

    private sealed class Registry : IDisposable
    {
        public Dictionary<Type, object> Components { get; } = [];

        public void Dispose()
        {
            foreach (var component in Components.Values.Reverse()) (component as IDisposable)?.Dispose();
            Components.Clear();
        }
    }

    public static T Resolve<T>() where T : class => (T)Resolve(typeof(T));

    /// <exception cref="InvalidOperationException">Two types depend on each other.</exception>
    public static object Resolve(Type type)
    {
        var components = Current.Components;
        if (components.TryGetValue(type, out var known))
            return known != Placeholder ? known : throw new InvalidOperationException($"Cyclic dependency detected in {type.Name}");
        components[type] = Placeholder;
        try
        {
            var instance = Activator.CreateInstance(type, BindingFlags.Instance | BindingFlags.Public | BindingFlags.DoNotWrapExceptions, null, null, null)!;
            return components[type] = Initialize(instance);
        }
        catch
        {
            components.Remove(type); // the next request tries again
            throw;
        }
    }

    /// <summary>Sets the marked fields of an object that was created elsewhere.</summary>
    public static void Inject(object target)
    {
        foreach (var field in GetFields(target.GetType())) field.SetValue(target, Resolve(field.FieldType));
    }

    /// <summary>Replaces the singleton of a type, also in the fields of all other singletons.</summary>
    public static void ReplaceComponent<T>(T newComponent) where T : class
    {
        var components = Current.Components;
        if (components.Remove(typeof(T), out var old)) (old as IDisposable)?.Dispose();
        components[typeof(T)] = newComponent;
        Initialize(newComponent);
        foreach (var user in components.Values)
            foreach (var field in GetFields(user.GetType()))
                if (field.FieldType == typeof(T)) field.SetValue(user, newComponent);
    }

    /// <summary>Disposes all singletons. Each is created again when it is next requested.</summary>
    public static void ClearCache() => Current.Dispose();

    private static object Initialize(object instance)
    {
        Inject(instance);
        instance.GetType().GetMethod("PostConstruct", BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)
            ?.Invoke(instance, BindingFlags.DoNotWrapExceptions, null, null, null);
        return instance;
    }

    private static FieldInfo[] GetFields(Type type) => CachedFields.GetOrAdd(type, static type =>
    {
        var fields = new List<FieldInfo>();
        for (var level = type; level is not null; level = level.BaseType)
            fields.AddRange(level.GetFields(OwnMembers).Where(static field => field.IsDefined(typeof(InjectAttribute))));
        return [.. fields];
    });
}
