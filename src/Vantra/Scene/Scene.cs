namespace Vantra;

/// <summary>A loaded scene: an ordered list of root objects.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> _roots = [];

    internal Scene(string name) => Name = name;

    public string Name { get; }

    /// <summary>In the order in which the scene lists them, and in which they woke.</summary>
    public IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>Everything in the scene, inactive objects included.</summary>
    public IEnumerable<SceneObject> Objects => _roots.SelectMany(root => root.Descendants.Prepend(root));

    /// <summary>Adds an object to the scene as a root, which wakes it. An object from another scene stays awake.</summary>
    public void Add(SceneObject root) => Add([root]);

    /// <summary>Adds several objects in their order. All are active before the first of them wakes.</summary>
    public void Add(params ReadOnlySpan<SceneObject> roots)
    {
        Place(roots);
        Wake(roots);
    }

    /// <summary>Adds objects without waking them. They can already be found.</summary>
    internal void Place(ReadOnlySpan<SceneObject> roots)
    {
        foreach (var root in roots)
        {
            if (root.Transform.Parent != null) root.Transform.SetParent(null);
            root.LeaveScene();
            _roots.Add(root);
            root.EnterScene(this);
        }
    }

    internal static void Wake(ReadOnlySpan<SceneObject> roots)
    {
        foreach (var root in roots) root.UpdateLifecycle();
    }

    /// <summary>
    /// Whether the scene is being unloaded. An object that is still added, such as a last puff of smoke, stays
    /// asleep: nothing would ever remove it.
    /// </summary>
    internal bool IsUnloading { get; private set; }

    internal void Forget(SceneObject root) => _roots.Remove(root);

    internal void Unload()
    {
        IsUnloading = true;
        while (_roots.Find(static root => !root.IsBeingDestroyed) is { } root) root.DestroyNow();
    }
}
