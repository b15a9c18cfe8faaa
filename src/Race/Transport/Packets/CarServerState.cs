namespace QVX.Net.Packets;

/// <summary>A car's snapshot with its tick.</summary>
/// <param name="FixedTick">The tick at which the snapshot was taken.</param>
/// <param name="ClientTickReceived">The tick of the car's last control that the snapshot contains.</param>
public record struct CarServerState(long FixedTick, long ClientTickReceived, CarState CarState)
{
    public const int MaxCars = 2;

    internal readonly void Write(PacketWriter writer)
    {
        writer.Write(FixedTick);
        writer.Write(ClientTickReceived);
        writer.WriteArray(CarState.State);
    }

    internal static CarServerState Read(ref PacketReader reader) =>
        new(reader.ReadInt64(), reader.ReadInt64(), new CarState(reader.ReadInt64Array()));
}

/// <summary>The message type alone says which car the state belongs to.</summary>
public record struct ServerStateForFirstCar(CarServerState Car) : IPacket<ServerStateForFirstCar>
{
    public const int CarIndex = 0;

    public readonly void Write(PacketWriter writer) => Car.Write(writer);

    public static ServerStateForFirstCar Read(ref PacketReader reader) => new(CarServerState.Read(ref reader));
}

/// <inheritdoc cref="ServerStateForFirstCar"/>
public record struct ServerStateForSecondCar(CarServerState Car) : IPacket<ServerStateForSecondCar>
{
    public const int CarIndex = 1;

    public readonly void Write(PacketWriter writer) => Car.Write(writer);

    public static ServerStateForSecondCar Read(ref PacketReader reader) => new(CarServerState.Read(ref reader));
}
