using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;
using Vyro.Internal;

namespace QVX.Race;

public sealed partial class DragRaceLogic
{
    public void CollectCarState(long tick, int carIndex) => _entries[carIndex].History.Record(tick, _cars[carIndex]);

    /// <param name="newStates">Receives what was collected, in the cars' order.</param>
    public void CollectCarStates(long tick, List<CarServerState>? newStates = null)
    {
        newStates?.Clear();
        for (int i = 0; i < _cars.Count; i++)
        {
            CollectCarState(tick, i);
            newStates?.Add(_entries[i].History.Last!.Value);
        }
    }

    /// <summary>Returns null for a tick that was not recorded or is too old.</summary>
    public CarState? GetCarState(long tick, int carIndex) => History(carIndex)?.GetState(tick);

    public CarServerState? GetLastCarServerState(int carIndex) => History(carIndex)?.Last;

    public void ReplaceCarStates(long tick, int carIndex, CarState newState) => History(carIndex)?.Replace(tick, newState);

    /// <summary>Whether a control has taken effect on the car between two ticks, both inclusive.</summary>
    public bool HasControls(int carIndex, long firstTick, long lastTick) => History(carIndex)?.HasControls(firstTick, lastTick) == true;

    public void ResetCarToInitialState(CommonCar car)
    {
        if (Entry(car).History.GetState(0) is { } initial) initial.Apply(car);
        car.PhysCar.GetRigidBody().ClearFinish();
        car.ApplyCarDesc();
    }

    /// <summary>
    /// Simulates one car again from a past tick to the current one, after a correction of its state or with a late control. Only
    /// physics, throttle and the car's own controls are repeated; statistics, bots and the finish stay as they are.
    /// </summary>
    /// <param name="carState">The car at <paramref name="fixedTick"/>.</param>
    /// <param name="overrideControl">Takes effect at that tick.</param>
    /// <returns>False when there was nothing to correct, or nothing to start from.</returns>
    public bool ResimulationState(int carIndex, CarState carState, long fixedTick, long currentTick, CarControl overrideControl)
    {
        // A snapshot does not contain a launch that came after it, so the car would stay on the line.
        if (History(carIndex)?.GetState(fixedTick) is not { } stored || fixedTick < _entries[carIndex].LaunchedTick)
        {
            Log.Debug($"Client can't find states tick: {fixedTick}!");
            return false;
        }
        if (overrideControl == CarControl.Unknown && carState.Equals(stored)) return false;
        Log.Debug($"<color=yellow>Resimulation states [{carIndex}], tick: {fixedTick} to {currentTick}, override control:</color> {overrideControl}!\n{carState.Diff(stored)}");

        var car = _cars[carIndex];
        var history = _entries[carIndex].History;
        carState.Apply(car);
        if (overrideControl == CarControl.Unknown) history.Replace(fixedTick, carState);
        else ApplyControl(car, overrideControl, fixedTick);

        for (long tick = fixedTick + 1; tick <= currentTick; tick++)
        {
            KeepFullThrottle(car);
            Simulator.Instance.Update(car);
            history.ReplayControls(tick, car);
            history.Replace(tick, CarState.Create(car));
        }
        return true;
    }

    private CarHistory? History(int carIndex) => carIndex >= 0 && carIndex < _cars.Count ? _entries[carIndex].History : null;
}
