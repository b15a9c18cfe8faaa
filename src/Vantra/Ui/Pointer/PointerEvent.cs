using System.Numerics;

namespace Vantra.Ui;

/// <summary>An event of the pointer, as controls receive it.</summary>
public sealed class PointerEvent
{
    /// <summary>Pixels from the lower left of the window.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Movement since the last event of this press, in pixels.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Where the press began.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>0 left, 1 right, 2 middle.</summary>
    public int Button { get; internal set; }

    /// <summary>The topmost object under the pointer.</summary>
    public SceneObject? Target { get; internal set; }

    /// <summary>The object that took the press, as long as it lasts.</summary>
    public SceneObject? Pressed { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>Notches of the wheel, up and right positive.</summary>
    public Vector2 Wheel { get; internal set; }

    /// <summary>The canvas that the target belongs to; its scale turns pixels into units.</summary>
    public Canvas? Canvas { get; internal set; }

    /// <summary>Passes the event to all components of an object that handle it. Exceptions are logged and do not stop the others.</summary>
    internal void Dispatch<T>(SceneObject? target, Action<T, PointerEvent> call) where T : class
    {
        if (!target.Exists()) return;
        foreach (var component in target.Components.ToArray())
        {
            if (component is not T taker || !component.Enabled) continue;
            try { call(taker, this); }
            catch (Exception e) { Log.Error(e, component); }
        }
    }
}
