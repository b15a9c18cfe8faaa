using QVX.Render;
using Vantra;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Runs its parameter along a curve, each time that something happens.</summary>
internal abstract class BlendBehaviour : BaseBehaviour
{
    private float _time;

    [Authored] public float Seconds { get; init; }

    /// <summary>Values over the share of the duration. The parameter keeps the last one.</summary>
    [Authored] public required Curve Curve { get; init; }

    protected virtual float Duration => Seconds;

    /// <summary>Whether it happened in this frame.</summary>
    protected abstract bool CanBlend();

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (CanBlend()) _time = Duration;
        if (_time == 0) return;
        _time = MathF.Max(0, _time - GameTime.Delta);
        machine.SetFloat(ParameterName, Curve.Evaluate(1 - _time / Duration));
    }
}

/// <summary>Reacts to each change of gear, which also widens the view for the rest of the race.</summary>
internal sealed class CarGearBlendBehaviour : BlendBehaviour
{
    private VirtualCameraFovMultiplier? _adjustFov;
    private int _gear;

    [Authored] public required string CameraName { get; init; }

    /// <summary>Degrees.</summary>
    [Authored] public float GearFovIncrease { get; init; }

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) =>
        (_gear, _adjustFov) = (CarPlayer?.Gear ?? 0, machine.FirstOrDefault<VirtualCameraFovMultiplier>(CameraName));

    protected override bool CanBlend()
    {
        if (CarPlayer is not { } car || car.Gear == 0 || car.Gear == _gear) return false;
        _gear = car.Gear;
        if (_adjustFov is not null) _adjustFov.AdditiveFOV += GearFovIncrease;
        return true;
    }
}

/// <summary>Reacts to nitro, for as long as it burns.</summary>
internal sealed class CarNitroBlendBehaviour : BlendBehaviour
{
    private bool _isActive;

    protected override float Duration => CarPlayer!.CommonCar.PhysCar.Engine.Nitro.Duration;

    protected override bool CanBlend()
    {
        var isActive = CarPlayer is { IsNitroActive: true };
        if (isActive == _isActive) return false;
        return _isActive = isActive;
    }
}

/// <summary>Reduces what the layer of modifiers does to the cameras, while its state is active.</summary>
internal sealed class ReduceModifiersWeight : StateBehaviour
{
    [Authored] public float ModifiersWeight { get; init; } = 1;

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => machine.Layers[CameraKick.ModifiersLayer].Weight = ModifiersWeight;

    protected override void OnLeft(StateMachine machine, StateInfo state, int layer) => machine.Layers[CameraKick.ModifiersLayer].Weight = 1;
}
