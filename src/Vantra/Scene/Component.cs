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

    /// <summary>The object that the component sits on; null until it was added to one.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => (Object ?? throw new InvalidOperationException($"This {GetType().Name} sits on no object yet, so it has no place.")).Transform;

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

    /// <summary>Fires when the component is destroyed. Waits that must not outlive it take it along.</summary>
    public CancellationToken Lifetime
    {
        get
        {
            if (IsDestroyed) return new(canceled: true);
            return (_lifetime ??= new()).Token;
        }
    }

    /// <summary>Made by another component of the object while it runs. A copy makes its own.</summary>
    internal bool IsHelper { get; init; }

    internal bool HasWoken { get; private set; }
    internal bool HasStarted { get; set; }

    /// <summary>Whether the last of the two calls was <see cref="OnEnable"/>, not <see cref="OnDisable"/>.</summary>
    internal bool IsRunning { get; private set; }

    /// <summary>Number of the latest enabling among all of the game.</summary>
    internal long EnabledSince { get; set; }

    /// <summary>The component sits on its object; nothing has woken yet.</summary>
    protected internal virtual void OnAdded() { }

    /// <summary>Once, inside the first activation, before the activating call returns.</summary>
    protected internal virtual void OnWake() { }

    /// <summary>Whenever the component becomes enabled on an active object, whatever switched it.</summary>
    protected internal virtual void OnEnable() { }

    /// <summary>Once, before the first step of any kind; everything that was built together is awake by then.</summary>
    protected internal virtual void OnStart() { }

    /// <summary>Every 0.02 s of game time.</summary>
    protected internal virtual void FixedUpdate() { }
    protected internal virtual void Update() { }

    /// <summary>Among the animations: what it sets is posed in the same frame.</summary>
    protected internal virtual void Animate() { }
    protected internal virtual void LateUpdate() { }

    /// <summary>Also before the component or its scene goes, and after an <see cref="OnWake"/> that disabled it.</summary>
    protected internal virtual void OnDisable() { }

    /// <summary>Only for a component that woke.</summary>
    protected internal virtual void OnDestroy() { }

    /// <summary>
    /// Runs an iterator at once to its first wait and from then on in every frame. It ends with this component or
    /// when the object goes inactive; on an inactive object it does not begin.
    /// </summary>
    public Routine StartRoutine(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        if (!this.Exists() || !Object.ActiveInHierarchy)
        {
            Log.Error($"{this}: no routine runs on an inactive object.");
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

    /// <summary>Brings the life cycle to where the flags of object and component say it should be.</summary>
    internal void Settle()
    {
        if (IsBeingDestroyed) return; // by a neighbour that woke before it
        if (!HasWoken && Object.ActiveInHierarchy) Wake();
        if (HasWoken) SettleEnabled();
        if (!Object.ActiveInHierarchy) StopRoutines();
    }

    /// <summary>Calls one callback; an error goes to the log and no further.</summary>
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
