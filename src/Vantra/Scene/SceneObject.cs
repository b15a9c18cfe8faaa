using System.Collections;
using System.Numerics;

namespace Vantra;

/// <summary>
/// A named node of a scene: a transform, components and ordered children. A template nests them in collection
/// initialisers:
/// <code>new SceneObject("lamp") { new MeshRenderer { Mesh = bulb }, new SceneObject("halo") { new Halo() } }</code>
/// It lives from the moment in which it hangs in a scene: <c>Scenes.Active.Add(lamp)</c>, or below another object.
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

    /// <summary>A <see cref="RectTransform"/> once one was added: interface objects begin with theirs.</summary>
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
    /// Own flag and those of all ancestors, for an object that stands in a scene.
    /// A tree that is being built, and a template's sleeping original, are never active.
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
        if (component.Object is { } other) throw new InvalidOperationException($"{component} sits on {other.Path} already.");
        if (IsDestroyed) throw new InvalidOperationException($"{Name} was destroyed.");
        component.Object = this;
        if (component is Transform transform)
        {
            transform.TakePlaceOf(Transform);
            Transform = transform;
            if (transform is RectTransform)
                foreach (var child in transform.Children.ToArray()) child.Object.JoinInterface();
            return;
        }
        _components.Add(component);
        component.OnAdded();
        component.Settle();
    }

    /// <summary>Hangs another object below this one, where it keeps its local pose.</summary>
    public void Add(SceneObject child) => child.Transform.SetParent(Transform, worldPoseStays: false);

    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        Add(component);
        return component;
    }

    /// <summary>The first component of a type, base types and interfaces included.</summary>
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

    /// <summary>The nearest one above, beginning with the object itself.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var above = this; above != null; above = above.Parent)
            if (above.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first one below, beginning with the object itself.</summary>
    public T? GetBelow<T>(bool includeInactive = false) where T : class => GetAllBelow<T>(includeInactive).FirstOrDefault();

    /// <summary>All below, beginning with the object itself, parents before their children.</summary>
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
        if (RefreshFlags()) Settle();
    }

    /// <summary>
    /// A copy of the whole tree with what its authors set: authored members and present values, not run-time fields
    /// or listeners that code added. References inside the tree point into the copy, all others stay; meshes,
    /// materials and the like are shared. The copy wakes when it is added to a scene or to an object.
    /// </summary>
    public SceneObject Copy() => new TreeCopy().Of(this);

    /// <summary>Makes the object a root of a scene, awake in its flags; <see cref="Settle"/> calls its components.</summary>
    internal void EnterScene(Scene scene)
    {
        _scene = scene;
        RefreshFlags();
    }

    /// <param name="formerScene">Where the object stood until now.</param>
    internal void OnParentChanged(Scene? formerScene)
    {
        if (Parent is null && formerScene != null && !IsBeingDestroyed)
        {
            formerScene.Add(this); // taken off its parent, it goes on as a root
            return;
        }
        if (Parent != null) LeaveScene();
        if (Parent is { Transform: RectTransform }) JoinInterface();
        if (RefreshFlags()) Settle();
    }

    /// <summary>A plain group of interface objects fills its parent; without a rectangle it would hide them.</summary>
    private void JoinInterface()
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
        // All of the tree is disabled before the first of it is destroyed, so that nothing runs on half a tree.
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

    private bool RefreshFlags()
    {
        var active = _activeSelf && (Parent is { } parent ? parent.ActiveInHierarchy : _scene is { IsLeaving: false });
        if (ActiveInHierarchy == active) return false;
        Mark(active);
        return true;
    }

    /// <summary>Sets the flags of the whole tree first: a callback may ask any object of it.</summary>
    private void Mark(bool active)
    {
        ActiveInHierarchy = active;
        foreach (var child in Transform.Children)
            if (child.Object._activeSelf) child.Object.Mark(active);
    }

    /// <summary>
    /// Wakes, enables or disables what the flags ask for, parents before their children. Callbacks may change the
    /// tree meanwhile; every step looks at the flags anew.
    /// </summary>
    internal void Settle()
    {
        foreach (var component in _components.ToArray()) component.Settle();
        foreach (var child in Transform.Children.ToArray())
            if (child.Object._activeSelf) child.Object.Settle();
    }
}
