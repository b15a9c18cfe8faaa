using Vantra;

namespace QVX.Render;

/// <summary>Beside an orbit camera: a state machine whose triggers choose from where it looks.</summary>
public sealed class FreeLookAxisPresetSetter : Component
{
    [Authored] public required StateMachine StateMachine { get; init; }

    public void SetValue(string valueName) => StateMachine.SetTrigger(valueName);
}
