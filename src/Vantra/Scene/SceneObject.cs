using System.Collections;
using System.Numerics;

namespace Vantra;

/// <summary>
/// A named node of a scene: a transform, components and ordered children. A template nests them in collection
/// initialisers:
/// <code>new SceneObject("lamp") { new MeshRenderer { Mesh = bulb }, new SceneObject("halo") { new Halo() } }</code>
/// The object wakes when it is added to a scene, as in <c>Scenes.Active.Add(lamp)</c>, or to an object that is in one.
/// </summary>
public sealed class SceneObject : EngineObject, IEnumerable
{
    private readonly List<Component> _components = [];
    private bool _activeSelf;
    private Scene? _scene;

    /// <param name="active">An object that is built inactive wakes at its first activation.</param>
    public SceneObject(string name = "", bool active = true)
    {
        Name = name;
        _activeSelf = active;
        Transform = new Transform { Object = this };
    }

    /// <summary>A <see cref="RectTransform"/> for interface objects, which add theirs first.</summary>
    public Transform Transform { get; private set; }

    /// <summary>0 to 31; <see cref="Layers"/> knows their names.</summary>
    public int Layer { get; set; }
    public string Tag { get; set; } = "";

    public bool ActiveSelf
    {
        get => _activeSelf;
        set => SetActive(value);
    }

    /// <summary>
    /// Whether the object and all its ancestors are active and in a scene. Trees that are being built, and the originals
    /// of templates, are never active.
    /// </summary>
    public bool ActiveInHierarchy { get; private set; }

    public IReadOnlyList<Component> Components => _components;

    public SceneObject? Parent => Transform.Parent?.Object;

    /// <summary>Null for a tree that is still being built and for a template's original.</summary>
    public Scene? Scene => Transform.Root.Object._scene;

    /// <summary>The names from the root down: "strip/lights/left".</summary>
    public string Path => Parent is { } parent ? $"{parent.Path}/{Name}" : Name;

    /// <summary>Everything below the object, parents before their children.</summary>
    public IEnumerable<SceneObject> Descendants
    {
        get
        {
            foreach (var child in Transform.Children)
            {
                yield return child.Object;
                foreach (var deeper in child.Object.Descendants) yield return deeper;
            }
        }
    }

    /// <summary>Adds a component, which wakes at once on an active object.</summary>
    public void Add(Component component)
    {
        if (component.Object is { } other) throw new InvalidOperationException($"{component} already belongs to {other.Path}.");
        if (IsDestroyed) throw new InvalidOperationException($"{Name} was destroyed.");
        component.Object = this;
        if (component is Transform transform)
        {
            transform.TakePlaceOf(Transform);
            Transform = transform;
            if (transform is RectTransform)
                foreach (var child in transform.Children.ToArray()) child.Object.EnsureRectTransform();
            return;
        }
        _components.Add(component);
        component.OnAdded();
        component.UpdateLifecycle();
    }

    /// <summary>Adds a child, which keeps its local pose.</summary>
    public void Add(SceneObject child) => child.Transform.SetParent(Transform, worldPoseStays: false);

    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        Add(component);
        return component;
    }

    /// <summary>Returns the first component of a type, base types and interfaces included.</summary>
    public T? Get<T>() where T : class
    {
        if (Transform is T transform) return transform;
        foreach (var component in _components)
            if (component is T found) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public IEnumerable<T> GetAll<T>() where T : class =>
        Transform is T transform ? _components.OfType<T>().Prepend(transform) : _components.OfType<T>();

    /// <summary>Returns the nearest component of a type, on the object itself or an ancestor.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var above = this; above != null; above = above.Parent)
            if (above.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Returns the first component of a type, on the object itself or a descendant.</summary>
    public T? GetBelow<T>(bool includeInactive = false) where T : class => GetAllBelow<T>(includeInactive).FirstOrDefault();

    /// <summary>Returns all components of a type on the object itself and its descendants, parents before their children.</summary>
    public IEnumerable<T> GetAllBelow<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) yield break;
        foreach (var own in GetAll<T>()) yield return own;
        foreach (var child in Transform.Children)
            foreach (var found in child.Object.GetAllBelow<T>(includeInactive)) yield return found;
    }

    /// <summary>A direct child by its name, or a deeper object by its path below this one: "wheels/front left".</summary>
    public SceneObject? Find(string path)
    {
        var below = this;
        foreach (var range in path.AsSpan().Split('/'))
        {
            below = below.Child(path.AsSpan(range));
            if (below is null) return null;
        }
        return below;
    }

    public void SetActive(bool active)
    {
        if (_activeSelf == active) return;
        _activeSelf = active;
        Transform.Parent?.OnChildrenChanged();
        if (UpdateActiveFlags()) UpdateLifecycle();
    }

    /// <summary>
    /// Copies the whole tree with the current values of its authored members, but without run-time fields and listeners.
    /// References inside the tree point into the copy, all others stay; meshes, materials and the like are shared. The copy
    /// wakes when it is added to a scene or to an object.
    /// </summary>
    public SceneObject Copy() => new TreeCopy().Of(this);

    /// <summary>Makes the object a root of a scene and sets its flags; <see cref="UpdateLifecycle"/> then calls its components.</summary>
    internal void EnterScene(Scene scene)
    {
        _scene = scene;
        UpdateActiveFlags();
    }

    /// <param name="formerScene">The scene that the object was in until now.</param>
    internal void OnParentChanged(Scene? formerScene)
    {
        if (Parent is null && formerScene != null && !IsBeingDestroyed)
        {
            formerScene.Add(this); // removed from its parent, it becomes a root of the scene
            return;
        }
        if (Parent != null) LeaveScene();
        if (Parent is { Transform: RectTransform }) EnsureRectTransform();
        if (UpdateActiveFlags()) UpdateLifecycle();
    }

    /// <summary>Gives a plain group of interface objects a rectangle that fills its parent; without one, its children would be hidden.</summary>
    private void EnsureRectTransform()
    {
        if (Transform is not RectTransform && Transform.LocalMatrix.IsIdentity)
            Add(new RectTransform { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One });
    }

    internal void LeaveScene()
    {
        _scene?.Forget(this);
        _scene = null;
    }

    internal void Forget(Component component) => _components.Remove(component);

    public override string ToString() => Path;

    protected override void OnDestroying()
    {
        // Disables the whole tree before it destroys any of it, so that no callback sees half a tree.
        SetActive(false);
        foreach (var component in _components.ToArray()) component.DestroyNow();
        foreach (var child in Transform.Children.ToArray()) child.Object.DestroyNow();
        LeaveScene();
        Transform.SetParent(null, worldPoseStays: false);
        Transform.DestroyNow();
    }

    IEnumerator IEnumerable.GetEnumerator() => _components.GetEnumerator();

    private SceneObject? Child(ReadOnlySpan<char> name)
    {
        foreach (var child in Transform.Children)
            if (name.SequenceEqual(child.Object.Name)) return child.Object;
        return null;
    }

    private bool UpdateActiveFlags()
    {
        var active = _activeSelf && (Parent is { } parent ? parent.ActiveInHierarchy : _scene is { IsUnloading: false });
        if (ActiveInHierarchy == active) return false;
        SetActiveFlags(active);
        return true;
    }

    /// <summary>Sets the flags of the whole tree before any callback runs, since a callback may ask for those of any object.</summary>
    private void SetActiveFlags(bool active)
    {
        ActiveInHierarchy = active;
        foreach (var child in Transform.Children)
            if (child.Object._activeSelf) child.Object.SetActiveFlags(active);
    }

    /// <summary>
    /// Wakes, enables or disables the components as the flags require, parents before their children. Callbacks may change the
    /// tree meanwhile, so the flags are read again at every step.
    /// </summary>
    internal void UpdateLifecycle()
    {
        foreach (var component in _components.ToArray()) component.UpdateLifecycle();
        foreach (var child in Transform.Children.ToArray())
            if (child.Object._activeSelf) child.Object.UpdateLifecycle();
    }
}
