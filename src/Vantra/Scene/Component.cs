namespace Vantra;

/// <summary>
/// Behaviour of a scene object. Authored fields are in place from construction; every method may be called
/// before <see cref="OnWake"/>.
/// </summary>
public abstract class Component : EngineObject
{
    private bool _enabled = true;

    /// <summary>The object that the component sits on; null until it was added to one.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    public override string Name
    {
        get => Object is null ? "" : Object.Name;
        set => Object.Name = value;
    }

    [Authored]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            Object?.RefreshEnabled(this);
        }
    }

    public bool IsActiveAndEnabled => this.Exists() && _enabled && Object is { ActiveInHierarchy: true };

    internal bool HasWoken { get; set; }
    internal bool HasStarted { get; set; }

    /// <summary>Whether the last life-cycle call was <see cref="OnEnable"/>.</summary>
    internal bool IsRunning { get; set; }

    /// <summary>Once, inside the first activation, before the activating call returns.</summary>
    protected internal virtual void OnWake() { }
    protected internal virtual void OnEnable() { }

    /// <summary>Once, before the first step of any kind.</summary>
    protected internal virtual void OnStart() { }
    protected internal virtual void FixedUpdate() { }
    protected internal virtual void Update() { }
    protected internal virtual void LateUpdate() { }
    protected internal virtual void OnDisable() { }
    protected internal virtual void OnDestroy() { }

    /// <summary>
    /// Runs an iterator at once to its first wait and from then on in every frame. It ends with this component or
    /// when its object goes inactive.
    /// </summary>
    public Routine StartRoutine(IEnumerator<Wait> steps) => throw new NotImplementedException();

    public T? Get<T>() where T : class => Object.Get<T>();

    protected override void OnDestroying() => Object?.Remove(this);
}
