using System.Diagnostics.CodeAnalysis;

namespace Vantra;

/// <summary>
/// What the engine owns and can destroy: objects, components, meshes, materials, textures.
/// A destroyed one stays a reference that answers <see cref="EngineObjectExtensions.Exists"/> with false;
/// code asks that and never compares an engine object with null.
/// </summary>
public abstract class EngineObject
{
    private static int _lastId;

    public int InstanceId { get; } = Interlocked.Increment(ref _lastId);

    public virtual string Name { get; set; } = "";

    /// <summary>Set once, when the object is destroyed; ask <c>Exists()</c> instead.</summary>
    public bool IsDestroyed { get; private set; }

    internal bool IsBeingDestroyed { get; private set; }

    /// <summary>Destroys the object at once, also from inside its own callback. A second call does nothing.</summary>
    public void DestroyNow()
    {
        if (IsBeingDestroyed) return;
        IsBeingDestroyed = true;
        OnDestroying();
        IsDestroyed = true;
        OnDestroyed();
        GC.SuppressFinalize(this);
    }

    /// <summary>Destroys the object at the end of this frame, or of the frame that reaches the delay in game time.</summary>
    public void Destroy(double seconds = 0) => GameLoop.Current.Destruction.Add(this, seconds);

    /// <summary>Called while the object still exists.</summary>
    protected virtual void OnDestroying() { }

    /// <summary>Frees what the object holds; it no longer exists.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>How the log names it.</summary>
    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class EngineObjectExtensions
{
    /// <summary>False for null and for everything that was destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? value) => value is { IsDestroyed: false };
}
