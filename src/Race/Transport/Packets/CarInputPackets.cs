using FixMath;

namespace QVX.Net.Packets;

/// <summary>The controls that a driver has after the start.</summary>
public enum CarControl
{
    Unknown = 0,
    GearUp = 1,
    Nitro = 2,
    Start = 5,
}

/// <summary>A control and the tick at which it takes effect.</summary>
public record struct CarControlPacket(long Tick, int CarIndex, CarControl Control) : IPacket<CarControlPacket>
{
    public readonly void Write(PacketWriter writer)
    {
        writer.Write(Tick);
        writer.Write(CarIndex);
        writer.Write((int)Control);
    }

    public static CarControlPacket Read(ref PacketReader reader) =>
        new(reader.ReadInt64(), reader.ReadInt32(), (CarControl)reader.ReadInt32());
}

/// <summary>The grip that a car has earned in its burnout.</summary>
public record struct CarBurnoutPacket(int CarIndex, Fix64 Value) : IPacket<CarBurnoutPacket>
{
    public readonly void Write(PacketWriter writer)
    {
        writer.Write(CarIndex);
        writer.Write(Value);
    }

    public static CarBurnoutPacket Read(ref PacketReader reader) => new(reader.ReadInt32(), reader.ReadFix64());
}

/// <summary>A car's accelerator pedal before the start, which the other players see and hear.</summary>
public record struct CarAccelPacket(int CarIndex, Fix64 Value) : IPacket<CarAccelPacket>
{
    public readonly void Write(PacketWriter writer)
    {
        writer.Write(CarIndex);
        writer.Write(Value);
    }

    public static CarAccelPacket Read(ref PacketReader reader) => new(reader.ReadInt32(), reader.ReadFix64());
}
