using System.Collections.Concurrent;
using System.Reflection;

namespace Vantra;

/// <summary>Filled by <see cref="DependencyInjector.Inject"/> with the one object of the field's type.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectAttribute : Attribute;

/// <summary>
/// The objects of which a game has one of each type. They are made when somebody first asks, with what they need themselves in
/// their marked fields, and go with the game.
/// </summary>
public static class DependencyInjector
{
    private const BindingFlags OwnMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, FieldInfo[]> CachedFields = new();

    /// <summary>Stands for one that is being made.</summary>
    private static readonly object Placeholder = new();

    private static Registry Own => GameLoop.Current.Part<Registry>();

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

    /// <exception cref="InvalidOperationException">Two types need each other.</exception>
    public static object Resolve(Type type)
    {
        var components = Own.Components;
        if (components.TryGetValue(type, out var known))
            return known != Placeholder ? known : throw new InvalidOperationException($"Cyclic dependency detected in {type.Name}");
        components[type] = Placeholder;
        try
        {
            var made = Activator.CreateInstance(type, BindingFlags.Instance | BindingFlags.Public | BindingFlags.DoNotWrapExceptions, null, null, null)!;
            return components[type] = Finish(made);
        }
        catch
        {
            components.Remove(type); // the next one who asks may have more luck
            throw;
        }
    }

    /// <summary>Fills the marked fields of an object that somebody else has made.</summary>
    public static void Inject(object target)
    {
        foreach (var field in GetFields(target.GetType())) field.SetValue(target, Resolve(field.FieldType));
    }

    /// <summary>Puts another one in the place of the present one, also in the fields of those who have it already.</summary>
    public static void ReplaceComponent<T>(T newComponent) where T : class
    {
        var components = Own.Components;
        if (components.Remove(typeof(T), out var old)) (old as IDisposable)?.Dispose();
        components[typeof(T)] = newComponent;
        Finish(newComponent);
        foreach (var user in components.Values)
            foreach (var field in GetFields(user.GetType()))
                if (field.FieldType == typeof(T)) field.SetValue(user, newComponent);
    }

    /// <summary>All begin anew when they are next asked for.</summary>
    public static void ClearCache() => Own.Dispose();

    private static object Finish(object made)
    {
        Inject(made);
        made.GetType().GetMethod("PostConstruct", BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)
            ?.Invoke(made, BindingFlags.DoNotWrapExceptions, null, null, null);
        return made;
    }

    private static FieldInfo[] GetFields(Type type) => CachedFields.GetOrAdd(type, static type =>
    {
        var fields = new List<FieldInfo>();
        for (var level = type; level is not null; level = level.BaseType)
            fields.AddRange(level.GetFields(OwnMembers).Where(static field => field.IsDefined(typeof(InjectAttribute))));
        return [.. fields];
    });
}
