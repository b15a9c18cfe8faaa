using Vantra;

namespace YKDebugger.CodeBase;

public interface IUiState
{
    void Enter();
    void Exit();
}

public interface IUiStateMachine
{
    void Enter<T>() where T : IUiState;
}

/// <summary>What the debugger shows over the game: a small button, or the log.</summary>
public sealed class UiStateMachine : IUiStateMachine
{
    private readonly Dictionary<Type, IUiState> _states;
    private IUiState? _current;

    public UiStateMachine(YkDebuggerConfig config, ILogContainer logContainer)
    {
        var root = CreateUiRoot(config);
        _states = new()
        {
            [typeof(ClosedState)] = new ClosedState(root, this, config),
            [typeof(LogViewState)] = new LogViewState(root, this, config, logContainer),
        };
    }

    /// <summary>Creates the parent of the debugger's windows, which is kept when the scene changes.</summary>
    private static SceneObject CreateUiRoot(YkDebuggerConfig config)
    {
        var root = config.UiRoot();
        Scenes.Persistent.Add(root);
        return root;
    }

    public void Enter<T>() where T : IUiState
    {
        _current?.Exit();
        _current = _states[typeof(T)];
        _current.Enter();
    }
}

public sealed class ClosedState(SceneObject root, IUiStateMachine machine, YkDebuggerConfig config) : IUiState
{
    private SceneObject? _window;

    public void Enter()
    {
        _window = config.ClosedWindow();
        _window.Get<ClosedYkDebuggerWindow>()!.Construct(machine);
        root.Add(_window);
    }

    public void Exit() => _window?.DestroyNow();
}

public sealed class LogViewState(SceneObject root, IUiStateMachine machine, YkDebuggerConfig config, ILogContainer logContainer) : IUiState
{
    private SceneObject? _window;

    public void Enter()
    {
        _window = config.LogRecordsWindow();
        _window.Get<LogRecordsWindow>()!.Construct(machine, logContainer, config);
        root.Add(_window);
    }

    public void Exit() => _window?.DestroyNow();
}
