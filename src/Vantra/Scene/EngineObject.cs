using System.Diagnostics.CodeAnalysis;

namespace Vantra;

/// <summary>
/// Base of everything that the engine owns and can destroy: objects, components, meshes, materials, textures.
/// References to a destroyed object remain, but <see cref="EngineObjectExtensions.Exists"/> is false for them; use it
/// instead of a comparison with null.
/// </summary>
public abstract class EngineObject
{
    private static int _lastId;

    public int InstanceId { get; } = Interlocked.Increment(ref _lastId);

    public virtual string Name { get; set; } = "";

    /// <summary>Whether the object was destroyed. Use <c>Exists()</c> instead, which also covers null.</summary>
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
    public void Destroy(double seconds = 0) => GameLoop.Current.DestroyQueue.Add(this, seconds);

    /// <summary>Called while the object still exists.</summary>
    protected virtual void OnDestroying() { }

    /// <summary>Frees what the object holds; it no longer exists.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>The object's name in the log.</summary>
    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class EngineObjectExtensions
{
    /// <summary>Whether the object is neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? value) => value is { IsDestroyed: false };
}
