namespace Vantra;

/// <summary>Gives each state of a state machine its own virtual camera: the other cameras of the list are disabled.</summary>
[RunOrder(FrameStage.LateUpdate, 50)]
public sealed class StateDrivenCamera : Component
{
    /// <param name="StateHash">See <see cref="StateMachine.Hash"/>.</param>
    public readonly record struct Instruction(int StateHash, VirtualCamera Camera);

    [Authored] public required StateMachine Machine { get; set; }
    [Authored] public int Layer { get; set; }

    /// <summary>May change at any time. A state that is not in the list keeps the previous camera.</summary>
    [Authored] public List<Instruction> Instructions { get; } = [];

    protected internal override void LateUpdate()
    {
        var hash = Machine.GetState(Layer).FullPathHash;
        if (Find(hash) is not { } wanted) return;
        foreach (var instruction in Instructions) instruction.Camera.Enabled = instruction.Camera == wanted;
    }

    private VirtualCamera? Find(int hash)
    {
        foreach (var instruction in Instructions)
            if (instruction.StateHash == hash) return instruction.Camera;
        return null;
    }
}
