using System.Globalization;

namespace Vantra;

/// <summary>
/// Runs the frames of one game on the thread that created it. The engine's static classes use the loop of the current thread,
/// so every test can have a game of its own:
/// <code>
/// using var loop = new GameLoop();
/// loop.Step(1 / 60.0);
/// </code>
/// </summary>
public sealed class GameLoop : IDisposable
{
    [ThreadStatic] private static GameLoop? _current;

    private readonly Hook[][] _hooks = new Hook[Enum.GetValues<FrameStage>().Length][];
    private readonly Dictionary<Type, object> _parts = [];
    private readonly SynchronizationContext? _outerContext = SynchronizationContext.Current;
    private readonly GameThreadContext _context;
    private Action<LogMessage>? _logHandlers;

    static GameLoop()
    {
        Log.Written += static message =>
        {
            Console.Error.WriteLine(message.Kind is LogKind.Exception ? $"{message}" : message.Line);
            if (IsGameThread) Log.InvokeHandlers(Current._logHandlers, message);
        };
        TaskErrors.LogUnobserved();
    }

    public GameLoop()
    {
        _context = new();
        Resume();
        Array.Fill(_hooks, []);
        Waits = new(this);
        Routines = new(this);
        DestroyQueue = new(Clock);
        Lifecycle = new(this);
        Input = new(Clock);

        Register(FrameStage.Input, 0, Input.BeginFrame);
        Register(FrameStage.Input, 1, () => Window.Take(Input.Events));
        Register(FrameStage.Input, 2, new PointerVisibility(this).Update);
        Register(FrameStage.Routines, -10, () => Routines.Run(isEndOfFrame: false));
        Register(FrameStage.Routines, 0, () => Waits.Resume(isEndOfFrame: false));
        Register(FrameStage.Routines, 10, _context.RunPosted);
        Register(FrameStage.EndOfFrame, -10, () => Routines.Run(isEndOfFrame: true));
        Register(FrameStage.EndOfFrame, 0, () => Waits.Resume(isEndOfFrame: true));
        Register(FrameStage.EndOfFrame, int.MaxValue, DestroyQueue.Run);
    }

    /// <summary>The game of this thread.</summary>
    /// <exception cref="InvalidOperationException">
    /// This thread runs no game. Objects, assets and drawing belong to the game's thread; other
    /// threads hand their results to it.
    /// </exception>
    public static GameLoop Current =>
        _current ?? throw new InvalidOperationException("The engine can only be used on the game's thread.");

    public static bool IsGameThread => _current != null;

    /// <summary>Raised for every message that is logged on this thread.</summary>
    public static event Action<LogMessage>? Logged
    {
        add => Current._logHandlers += value;
        remove => Current._logHandlers -= value;
    }

    /// <summary>Wall-clock time, for what continues while no frame runs. The time of frames is <see cref="GameTime"/>.</summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Counts from 1; 0 before the first frame.</summary>
    public int FrameNumber { get; private set; }

    /// <summary>
    /// How dates and numbers are written in the game. Awaited work resumes with the culture in which it began, so a change of
    /// language alters the formats of this object and never replaces it.
    /// </summary>
    internal CultureInfo Culture { get; } = (CultureInfo)CultureInfo.InvariantCulture.Clone();

    /// <summary>The culture before the game began: the region that the player chose for their desktop.</summary>
    internal CultureInfo DesktopCulture { get; } = CultureInfo.CurrentCulture;

    internal FrameClock Clock { get; } = new();
    internal Waits Waits { get; }
    internal RoutineRunner Routines { get; }
    internal DestroyQueue DestroyQueue { get; }
    internal Lifecycle Lifecycle { get; }
    internal SceneState Scenes { get; } = new();
    internal InputState Input { get; }
    internal WindowState Window { get; } = new();
    internal IDesktop Desktop { get; set; } = new SilentDesktop();

    /// <summary>
    /// Calls an action in every frame (for fixed steps, in every step), in ascending order within its stage. The callbacks of
    /// components and the engine's own work have order 0.
    /// </summary>
    /// <returns>Dispose it to end the calls.</returns>
    public IDisposable Register(FrameStage stage, int order, Action action)
    {
        var hook = new Hook(order, action);
        ref var hooks = ref _hooks[(int)stage];
        // Replaces the array, since the stage may be iterating over the old one.
        hooks = [.. hooks.Where(h => !h.IsOver).Append(hook).OrderBy(h => h.Order)];
        return hook;
    }

    /// <summary>Returns this game's only object of a type, which is created on first use and disposed with the game.</summary>
    public T Part<T>() where T : class, new()
    {
        if (_parts.TryGetValue(typeof(T), out var part)) return (T)part;
        var instance = new T();
        _parts.Add(typeof(T), instance);
        return instance;
    }

    /// <summary>Queues an action for the routines stage of a coming frame. Thread-safe.</summary>
    public void Post(Action action) => _context.Post(static action => ((Action)action!)(), action);

    /// <summary>Releases the thread for another game, until <see cref="Resume"/>.</summary>
    public void Suspend()
    {
        SynchronizationContext.SetSynchronizationContext(_outerContext);
        CultureInfo.CurrentCulture = DesktopCulture;
        _current = null;
    }

    public void Resume()
    {
        if (_current != null) throw new InvalidOperationException("A game is already running on this thread.");
        _current = this;
        SynchronizationContext.SetSynchronizationContext(_context);
        CultureInfo.CurrentCulture = Culture;
    }

    /// <summary>Runs one frame.</summary>
    /// <param name="seconds">Real time since the previous frame.</param>
    /// <param name="draws">Whether the stages run that only draw.</param>
    public void Step(double seconds, bool draws = true) => Step(seconds, draws ? static () => true : static () => false);

    /// <param name="isPictureDue">Called after layout, to decide whether this frame is drawn.</param>
    /// <returns>Whether the frame was drawn.</returns>
    public bool Step(double seconds, Func<bool> isPictureDue)
    {
        var draws = false;
        FrameNumber++;
        Clock.Advance(seconds);
        Run(FrameStage.Input);
        Lifecycle.StartNew();
        while (Clock.TakeStep()) Run(FrameStage.FixedStep);
        for (var stage = FrameStage.Update; stage <= FrameStage.EndOfFrame; stage++)
        {
            if (stage == FrameStage.BeforeRender) draws = isPictureDue();
            if (draws || stage is not (FrameStage.BeforeRender or FrameStage.Cameras or FrameStage.Interface)) Run(stage);
        }
        return draws;
    }

    public void Dispose()
    {
        if (_current != this) return;
        foreach (var scene in Scenes.Loaded.ToArray()) scene.Unload();
        foreach (var part in _parts.Values.Reverse()) (part as IDisposable)?.Dispose();
        SynchronizationContext.SetSynchronizationContext(_outerContext);
        CultureInfo.CurrentCulture = DesktopCulture;
        _current = null;
    }

    /// <summary>Runs an action and logs its exception instead of throwing it.</summary>
    internal static void Run(Action action)
    {
        try { action(); }
        catch (OperationCanceledException) { } // the owner of a wait was destroyed
        catch (Exception e) { Log.Error(e); }
    }

    private void Run(FrameStage stage)
    {
        if (stage != FrameStage.Input) Lifecycle.StartNew();
        foreach (var hook in _hooks[(int)stage])
            if (!hook.IsOver) Run(hook.Action);
    }

    private sealed class Hook(int order, Action action) : IDisposable
    {
        public int Order => order;
        public Action Action => action;
        public bool IsOver { get; private set; }
        public void Dispose() => IsOver = true;
    }
}
