namespace Vantra;

/// <summary>
/// Behaviour of a scene object. Authored members are in place from construction; every method may be called
/// before <see cref="OnWake"/>. An error in one callback is logged and stops no other.
/// </summary>
public abstract class Component : EngineObject
{
    private bool _enabled = true;
    private bool _isWaking;
    private List<Routine>? _routines;
    private CancellationTokenSource? _lifetime;

    /// <summary>The object that has the component; null until it was added to one.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => (Object ?? throw new InvalidOperationException($"This {GetType().Name} has no transform: it has not been added to an object yet.")).Transform;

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
            if (HasWoken) SettleEnabled();
        }
    }

    public bool IsActiveAndEnabled => _enabled && !IsBeingDestroyed && Object is { ActiveInHierarchy: true };

    /// <summary>Cancelled when the component is destroyed. Pass it to waits that must not outlive the component.</summary>
    public CancellationToken Lifetime
    {
        get
        {
            if (IsDestroyed) return new(canceled: true);
            return (_lifetime ??= new()).Token;
        }
    }

    /// <summary>
    /// Whether another component of the object creates this one at run time. Copies leave it out, since
    /// theirs is created in the same way.
    /// </summary>
    internal bool IsHelper { get; init; }

    internal bool HasWoken { get; private set; }
    internal bool HasStarted { get; set; }

    /// <summary>Whether <see cref="OnEnable"/> was called later than <see cref="OnDisable"/>.</summary>
    internal bool IsRunning { get; private set; }

    /// <summary>Number of the latest enabling, counted over all components of the game.</summary>
    internal long EnabledSince { get; set; }

    /// <summary>Called when the component was added to its object, before it wakes.</summary>
    protected internal virtual void OnAdded() { }

    /// <summary>Called once, during the first activation, before the activating call returns.</summary>
    protected internal virtual void OnWake() { }

    /// <summary>Called whenever the component becomes enabled on an active object, for whatever reason.</summary>
    protected internal virtual void OnEnable() { }

    /// <summary>Called once, before the first update of any kind. Everything that was built together is awake by then.</summary>
    protected internal virtual void OnStart() { }

    /// <summary>Called every 0.02 s of game time.</summary>
    protected internal virtual void FixedUpdate() { }
    protected internal virtual void Update() { }

    /// <summary>Called in the animation stage. Clips and weights set here take effect in the same frame.</summary>
    protected internal virtual void Animate() { }
    protected internal virtual void LateUpdate() { }

    /// <summary>
    /// Called when the component is disabled, also before it is destroyed or its scene unloaded, and after an
    /// <see cref="OnWake"/> that disabled it.
    /// </summary>
    protected internal virtual void OnDisable() { }

    /// <summary>Called when the component is destroyed, if it ever woke.</summary>
    protected internal virtual void OnDestroy() { }

    /// <summary>
    /// Starts a routine: an iterator that runs to its first wait at once, and continues in every frame. It ends when the
    /// component is destroyed or the object becomes inactive; on an inactive object it does not start.
    /// </summary>
    public Routine StartRoutine(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        if (!this.Exists() || !Object.ActiveInHierarchy)
        {
            Log.Error($"{this}: a routine cannot be started on an inactive object.");
            routine.Stop();
            return routine;
        }
        (_routines ??= []).RemoveAll(static r => r.IsDone);
        _routines.Add(routine);
        GameLoop.Current.Routines.Start(routine);
        return routine;
    }

    public void StopRoutines()
    {
        if (_routines is null) return;
        foreach (var routine in _routines.ToArray()) routine.Stop();
        _routines.Clear();
    }

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>Wakes, enables or disables the component as the flags of component and object require.</summary>
    internal void UpdateLifecycle()
    {
        if (IsBeingDestroyed) return; // destroyed by another component that woke earlier
        if (!HasWoken && Object.ActiveInHierarchy) Wake();
        if (HasWoken) SettleEnabled();
        if (!Object.ActiveInHierarchy) StopRoutines();
    }

    /// <summary>Calls a callback and logs its exception instead of throwing it.</summary>
    internal void Call(Action<Component> callback)
    {
        try { callback(this); }
        catch (Exception e) { Log.Error(e, this); }
    }

    public override string ToString() => Object is null ? GetType().Name : $"{Object.Path} ({GetType().Name})";

    protected override void OnDestroying()
    {
        if (Object is null) return;
        if (IsRunning)
        {
            IsRunning = false;
            Call(static c => c.OnDisable());
        }
        StopRoutines();
        if (HasWoken) Call(static c => c.OnDestroy());
        Object.Forget(this);
    }

    protected override void OnDestroyed()
    {
        _lifetime?.Cancel();
        _lifetime?.Dispose();
    }

    private void Wake()
    {
        HasWoken = true;
        var shouldRun = _enabled;
        _isWaking = true;
        Call(static c => c.OnWake());
        _isWaking = false;
        if (shouldRun && !IsActiveAndEnabled && this.Exists()) Call(static c => c.OnDisable());
    }

    private void SettleEnabled()
    {
        if (_isWaking || IsRunning == IsActiveAndEnabled) return;
        IsRunning = !IsRunning;
        if (IsRunning)
        {
            GameLoop.Current.Lifecycle.Enabled(this);
            Call(static c => c.OnEnable());
        }
        else
        {
            Call(static c => c.OnDisable());
        }
    }
}
