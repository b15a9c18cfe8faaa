using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// Controls that crossed the network, waiting for the tick at which they take effect. On the server a control that comes too late
/// takes effect all the same: the car is run again from that tick. A client leaves that to the server's next state of the car.
/// </summary>
public sealed class RaceControlCars(bool isServer)
{
    private readonly Queue<CarControlPacket>[] _carControlQueue = [new(), new()];
    private readonly long[] _carsTickProcessed = new long[CarServerState.MaxCars];

    /// <summary>A control for a car that can't exist is dropped.</summary>
    public void Add(CarControlPacket packet)
    {
        if (IsCar(packet.CarIndex)) _carControlQueue[packet.CarIndex].Enqueue(packet);
    }

    public bool HasControls(int carIndex) => CountControls(carIndex) > 0;

    public int CountControls(int carIndex) => IsCar(carIndex) ? _carControlQueue[carIndex].Count : 0;

    /// <summary>The tick of the last control that has taken effect on the car.</summary>
    public long GetCarTickProcessed(int carIndex) => IsCar(carIndex) ? _carsTickProcessed[carIndex] : 0;

    public void SetCarTickProcessed(int carIndex, long tick)
    {
        if (IsCar(carIndex)) _carsTickProcessed[carIndex] = tick;
    }

    public void Process(DragRaceLogic dragRace, long tick)
    {
        for (int i = 0; i < _carControlQueue.Length; i++) ProcessForCar(i, dragRace, tick);
    }

    /// <summary>A control for a later tick holds back those that came after it.</summary>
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
        // A finished car rolls out by itself: to run it again would set it going once more.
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
