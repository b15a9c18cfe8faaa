using System.Reflection;

namespace Vantra;

/// <summary>
/// What a template binds to an event: a method of one of its own components, with an optional argument.
/// <code>new Button { OnClick = AuthoredCall.To(screen, static s => s.Close()) }</code>
/// The target is kept apart from the method, so that a copy of the template calls its own component.
/// </summary>
[Authored]
public sealed class AuthoredCall
{
    private const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private readonly Component _target;
    private readonly object? _argument;
    private readonly Action<Component, object?> _method;

    private AuthoredCall(Component target, object? argument, Delegate code, Action<Component, object?> method)
    {
        // A captured variable would still refer to the original's components in every copy.
        if (code.Target is { } closure && (closure is EngineObject || closure.GetType().GetFields(Instance).Length > 0))
            throw new ArgumentException("An authored call needs a static lambda; pass the data that it uses as its argument.");
        (_target, _argument, _method) = (target, argument, method);
    }

    public static AuthoredCall To<T>(T target, Action<T> method) where T : Component =>
        new(target, null, method, (component, _) => method((T)component));

    public static AuthoredCall To<T, TArgument>(T target, Action<T, TArgument> method, TArgument argument) where T : Component =>
        new(target, argument, method, (component, value) => method((T)component, (TArgument)value!));

    /// <summary>Does nothing once the component was destroyed.</summary>
    public void Invoke()
    {
        if (_target.Exists()) _method(_target, _argument);
    }
}
