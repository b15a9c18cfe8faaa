using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// Queues controls from the network until the tick at which they take effect. On the server, a late control still takes effect:
/// the car is simulated again from that tick. A client waits for the server's next state of the car instead.
/// </summary>
public sealed class RaceControlCars(bool isServer)
{
    private readonly Queue<CarControlPacket>[] _carControlQueue = [new(), new()];
    private readonly long[] _carsTickProcessed = new long[CarServerState.MaxCars];

    /// <summary>Queues a control. Does nothing if the car index is out of range.</summary>
    public void Add(CarControlPacket packet)
    {
        if (IsCar(packet.CarIndex)) _carControlQueue[packet.CarIndex].Enqueue(packet);
    }

    public bool HasControls(int carIndex) => CountControls(carIndex) > 0;

    public int CountControls(int carIndex) => IsCar(carIndex) ? _carControlQueue[carIndex].Count : 0;

    /// <summary>Returns the tick of the last control that has taken effect on the car.</summary>
    public long GetCarTickProcessed(int carIndex) => IsCar(carIndex) ? _carsTickProcessed[carIndex] : 0;

    public void SetCarTickProcessed(int carIndex, long tick)
    {
        if (IsCar(carIndex)) _carsTickProcessed[carIndex] = tick;
    }

    public void Process(DragRaceLogic dragRace, long tick)
    {
        for (int i = 0; i < _carControlQueue.Length; i++) ProcessForCar(i, dragRace, tick);
    }

    /// <summary>Applies the controls that are due. A control for a later tick delays all controls queued after it.</summary>
    public void ProcessForCar(int carIndex, DragRaceLogic dragRace, long tick)
    {
        if (!IsCar(carIndex)) return;
        var queue = _carControlQueue[carIndex];
        while (queue.TryPeek(out var packet) && packet.Tick <= tick)
        {
            queue.Dequeue();
            if (packet.Control == CarControl.Unknown || packet.Tick <= _carsTickProcessed[carIndex]) continue;

            if (packet.Tick == tick) Apply(packet, dragRace);
            else if (isServer) ApplyLate(packet, dragRace, tick);
            _carsTickProcessed[carIndex] = packet.Tick;
        }
    }

    private static void Apply(CarControlPacket packet, DragRaceLogic dragRace)
    {
        if (dragRace.GetCar(packet.CarIndex) is not { } car) return;
        dragRace.ApplyControl(car, packet.Control, packet.Tick);
        Log.Debug($"Apply car {packet.CarIndex}, control ({packet.Control} for tick {packet.Tick})");
    }

    private static void ApplyLate(CarControlPacket packet, DragRaceLogic dragRace, long tick)
    {
        // A finished car rolls to a stop by itself. Simulating it again would accelerate it again.
        if (dragRace.GetCar(packet.CarIndex) is not { } car || dragRace.CarIsFinished(car)) return;

        if (dragRace.GetCarState(packet.Tick, packet.CarIndex) is { } state)
            dragRace.ResimulationState(packet.CarIndex, state, packet.Tick, tick, packet.Control);
        else if (packet.Control == CarControl.Start)
            dragRace.StartCar(car, packet.Tick);
        else
            Log.Error($"Cannot process control ({packet.Control} for tick {packet.Tick}/{tick}. Server state is not found)");
    }

    private static bool IsCar(int carIndex) => carIndex is >= 0 and < CarServerState.MaxCars;
}
