using System.Numerics;
using Vantra;
using Vyro;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Waits until the cars can be seen, tells the machine what race it is, and puts the film's anchors in their places.</summary>
internal sealed class RaceInitBehaviour : BaseBehaviour
{
    [Authored] public string BurnoutParameterName { get; init; } = "Is_Burnout";
    [Authored] public string IntroParameterName { get; init; } = "Is_Intro";
    [Authored] public string FrontWheelDriveParameterName { get; init; } = "Is_FWD";
    [Authored] public string PlayerCarAnchorName { get; init; } = "Other/PlayerCarAnchor";
    [Authored] public string OpponentCarAnchorName { get; init; } = "Other/OpponentCarAnchor";

    /// <summary>Stands at a driven wheel.</summary>
    [Authored] public string BurnoutAnchorName { get; init; } = "Other/CameraLookAt";
    [Authored] public string FinishObjectName { get; init; } = "Timelines/FinishPoint_Timeline";

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => TrySetReady(machine);

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer) => TrySetReady(machine);

    private void TrySetReady(StateMachine machine)
    {
        if (DragRaceObject is not { IsVisible: true, DragRaceProvider: { PlayerCar: { Geometry: { } geometry } player } mode } race) return;
        var isFrontWheelDrive = player.Vyro!.IsForwardGearType();
        if (mode.IsBurnout)
        {
            machine.ActivateParameter(BurnoutParameterName);
            if (isFrontWheelDrive) machine.ActivateParameter(FrontWheelDriveParameterName);
        }
        machine.ActivateParameter(IntroParameterName);

        if (machine.FirstOrDefault<Transform>(FinishObjectName) is { } finish) finish.Position = race.FinishPosition;
        if (machine.FirstOrDefault<Transform>(BurnoutAnchorName) is { } wheel) wheel.Position = geometry.GetWheel(isFrontWheelDrive ? 1 : 3).Locator.Position;
        Attach(machine.FirstOrDefault<Transform>(PlayerCarAnchorName), player.Root!);
        if (mode.OpponentCar is { } opponent) Attach(machine.FirstOrDefault<Transform>(OpponentCarAnchorName), opponent.Root!);
        machine.ActivateParameter(ParameterName);
    }

    private static void Attach(Transform? anchor, Transform car)
    {
        if (anchor is null) return;
        anchor.SetParent(car);
        anchor.LocalPosition = Vector3.Zero;
    }
}
