namespace Vantra;

/// <summary>Starts and updates the components of one game.</summary>
internal sealed class Lifecycle
{
    private readonly List<Component> _toStart = [];
    private readonly ComponentSteps _fixedUpdate = new(static component => component.FixedUpdate());
    private readonly ComponentSteps _update = new(static component => component.Update());
    private readonly ComponentSteps _animate = new(static component => component.Animate());
    private readonly ComponentSteps _lateUpdate = new(static component => component.LateUpdate());
    private long _lastEnabled;

    public Lifecycle(GameLoop loop)
    {
        loop.Register(FrameStage.FixedStep, 0, _fixedUpdate.Run);
        loop.Register(FrameStage.Update, 0, _update.Run);
        loop.Register(FrameStage.Animation, 0, _animate.Run);
        loop.Register(FrameStage.LateUpdate, 0, _lateUpdate.Run);
    }

    public void Enabled(Component component)
    {
        component.EnabledSince = ++_lastEnabled;
        if (!component.HasStarted) _toStart.Add(component);
        var type = ComponentType.Of(component);
        if (type.FixedUpdate is { } fixedOrder) _fixedUpdate.Add(component, fixedOrder);
        if (type.Update is { } order) _update.Add(component, order);
        if (type.Animate is { } animateOrder) _animate.Add(component, animateOrder);
        if (type.LateUpdate is { } lateOrder) _lateUpdate.Add(component, lateOrder);
    }

    /// <summary>
    /// Calls <c>OnStart</c> of new components. Runs before every stage: a component starts before its first update, and one
    /// that woke during updates or routines starts before it is animated.
    /// </summary>
    public void StartNew()
    {
        // OnStart may wake other components, which then start in the same pass.
        for (var i = 0; i < _toStart.Count; i++)
        {
            var component = _toStart[i];
            if (component.HasStarted || !component.IsRunning) continue;
            component.HasStarted = true;
            component.Call(static c => c.OnStart());
        }
        _toStart.Clear();
    }
}
