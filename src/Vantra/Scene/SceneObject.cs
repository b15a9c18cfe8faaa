using System.Collections;

namespace Vantra;

/// <summary>
/// A named node of a scene: a transform, components and ordered children. A template nests them in collection
/// initialisers:
/// <code>new SceneObject("lamp") { new MeshRenderer { Mesh = bulb }, new SceneObject("halo") { new Halo() } }</code>
/// </summary>
public sealed class SceneObject : EngineObject, IEnumerable
{
    private readonly List<Component> _components = [];
    private bool _activeSelf;

    /// <param name="active">An object that is built inactive wakes at its first activation.</param>
    public SceneObject(string name = "", bool active = true)
    {
        Name = name;
        _activeSelf = active;
        Transform = new Transform { Object = this };
    }

    /// <summary>A <see cref="RectTransform"/> once one was added: interface objects begin with theirs.</summary>
    public Transform Transform { get; private set; }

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

    /// <summary>Roots of loaded scenes; everything below one can be active.</summary>
    internal bool IsInScene { get; private set; }

    public IReadOnlyList<Component> Components => _components;

    public SceneObject? Parent => Transform.Parent?.Object;

    public void Add(Component component)
    {
        if (component is Transform transform)
        {
            transform.TakePlaceOf(Transform);
            transform.Object = this;
            Transform = transform;
            return;
        }
        component.Object = this;
        _components.Add(component);
        Wake(component);
    }

    public void Add(SceneObject child) => child.Transform.SetParent(Transform, worldPoseStays: false);

    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        Add(component);
        return component;
    }

    public T? Get<T>() where T : class
    {
        if (Transform is T transform) return transform;
        foreach (var component in _components)
            if (component is T found) return found;
        return null;
    }

    public void SetActive(bool active)
    {
        if (_activeSelf == active) return;
        _activeSelf = active;
        RefreshActive();
    }

    /// <summary>Puts a root into the running scene (or takes it out), and so wakes it.</summary>
    internal void SetInScene(bool inScene)
    {
        IsInScene = inScene;
        RefreshActive();
    }

    internal void RefreshActive()
    {
        var active = _activeSelf && (Parent is { } parent ? parent.ActiveInHierarchy : IsInScene);
        if (ActiveInHierarchy == active) return;
        ActiveInHierarchy = active;
        foreach (var component in _components.ToArray())
        {
            if (active) Wake(component);
            else RefreshEnabled(component);
        }
        foreach (var child in Transform.Children.ToArray()) child.Object.RefreshActive();
    }

    internal void RefreshEnabled(Component component)
    {
        if (!component.HasWoken || component.IsRunning == component.IsActiveAndEnabled) return;
        component.IsRunning = !component.IsRunning;
        if (component.IsRunning) component.OnEnable();
        else component.OnDisable();
    }

    internal void Remove(Component component)
    {
        if (component.IsRunning)
        {
            component.IsRunning = false;
            component.OnDisable();
        }
        if (component.HasWoken) component.OnDestroy();
        _components.Remove(component);
    }

    private void Wake(Component component)
    {
        if (!ActiveInHierarchy) return;
        if (!component.HasWoken)
        {
            component.HasWoken = true;
            component.OnWake();
        }
        RefreshEnabled(component);
    }

    protected override void OnDestroying()
    {
        foreach (var child in Transform.Children.ToArray()) child.Object.DestroyNow();
        foreach (var component in _components.ToArray()) component.DestroyNow();
        Transform.SetParent(null, worldPoseStays: false);
    }

    IEnumerator IEnumerable.GetEnumerator() => _components.GetEnumerator();
}
