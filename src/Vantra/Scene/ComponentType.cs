using System.Collections.Concurrent;
using System.Reflection;

namespace Vantra;

/// <summary>Which callbacks a component's class overrides, and their order; looked up once per class.</summary>
internal sealed class ComponentType
{
    private static readonly ConcurrentDictionary<Type, ComponentType> Known = new();

    private readonly Type _type;

    private ComponentType(Type type)
    {
        _type = type;
        FixedUpdate = OrderOf(FrameStage.FixedStep, nameof(Component.FixedUpdate));
        Update = OrderOf(FrameStage.Update, nameof(Component.Update));
        Animate = OrderOf(FrameStage.Animation, nameof(Component.Animate));
        LateUpdate = OrderOf(FrameStage.LateUpdate, nameof(Component.LateUpdate));
    }

    /// <summary>Order of the callback in its stage; null when the class does not override it, so that it costs nothing.</summary>
    public int? FixedUpdate { get; }
    public int? Update { get; }
    public int? Animate { get; }
    public int? LateUpdate { get; }

    public static ComponentType Of(Component component) => Known.GetOrAdd(component.GetType(), type => new(type));

    private int? OrderOf(FrameStage stage, string callback)
    {
        var method = _type.GetMethod(callback, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []);
        if (method!.DeclaringType == typeof(Component)) return null;
        return _type.GetCustomAttributes<RunOrderAttribute>().FirstOrDefault(order => order.Stage == stage)?.Order ?? 0;
    }
}
