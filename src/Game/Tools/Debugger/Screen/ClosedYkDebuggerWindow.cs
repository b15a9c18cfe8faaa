using Vantra;
using Vantra.Ui;

namespace YKDebugger.CodeBase;

/// <summary>Opens the log at the third of three quick presses: one may happen by mistake.</summary>
public sealed class ClosedYkDebuggerWindow : UiComponent
{
    private const double Pause = .5;
    private const int Presses = 3;

    private IUiStateMachine _stateMachine = null!;
    private double _lastTap;
    private int _taps;

    [Authored] public required Button Open { get; init; }

    public void Construct(IUiStateMachine stateMachine) => _stateMachine = stateMachine;

    protected override void OnWake() => Open.SetAction(OpenYkDebugger);

    private void OpenYkDebugger()
    {
        _taps = GameTime.Now - _lastTap > Pause ? 1 : _taps + 1;
        _lastTap = GameTime.Now;
        if (_taps >= Presses) _stateMachine.Enter<LogViewState>();
    }
}
