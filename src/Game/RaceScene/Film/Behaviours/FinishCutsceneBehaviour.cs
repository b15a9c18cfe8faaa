using System.Numerics;
using QVX.Customizer;
using Vantra;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Places the cars behind the finish line as winner and loser. A rival who has not finished yet drives past.</summary>
internal sealed class FinishCutsceneBehaviour : BaseBehaviour
{
    private bool _finished;

    // Paths below the machine. The scene's other objects belong to the first one, and appear with it.
    [Authored] public required string FinishCutsceneName { get; init; }
    [Authored] public required string WinningCarAnchorName { get; init; }
    [Authored] public required string LosingCarAnchorName { get; init; }

    /// <summary>Shares of full lock.</summary>
    [Authored] public float WinnerSteerWheels { get; init; } = .5f;
    [Authored] public float LoserSteerWheels { get; init; }

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer)
    {
        if (_finished || DragRaceObject is not { } race) return;
        _finished = true;
        var mode = race.DragRaceProvider;
        if (mode.RaceIsFinished) mode.Logic.DisableCarSimulation();
        var isWin = race.IsWin ?? race.IsAhead;
        Setup(machine, mode.PlayerCar, isWin);
        if (mode.OpponentFinishedTime > 0) Setup(machine, mode.OpponentCar, !isWin);
        machine.FirstOrDefault<Transform>(FinishCutsceneName)?.Object.SetActive(true);
        race.ShowsFinish = false;
    }

    private void Setup(StateMachine machine, CarBuilder.CarData? car, bool isWinner)
    {
        if (car is not { Vyro: { } body, Root: { } root } || machine.FirstOrDefault<Transform>(isWinner ? WinningCarAnchorName : LosingCarAnchorName) is not { } anchor) return;
        anchor.SetWorldYPos(root.Position.Y);
        body.FakeVelocity = null; // lets the wheels turn to their angle before they stop
        car.SetupToTransform(anchor, isWinner ? WinnerSteerWheels : LoserSteerWheels, prewarm: false, allowWheelRotation: true);
        body.FakeVelocity = Vector3.Zero;
        body.CommonCar.PhysCar.ShutdownEngine();
        if (body.IsNitroActive) body.CommonCar.PhysCar.Engine.Nitro.Deactivate(); // the simulation may have stopped before its time was over
        car.Sound?.StopEngineSounds();
    }
}
