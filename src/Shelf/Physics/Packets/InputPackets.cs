using System.Numerics;

namespace Plugins.Vyro.Server.Packets;

/// <summary>Messages between players and a server that only simulates physics, without the rules of a race.</summary>
public enum PacketType : byte
{
    InputCommand = 0,
    ServerState = 1,
    Serialized = 2,
}

[Flags]
public enum InputKeys : byte
{
    None = 2,
    Accelerate = 4,
    Shift = 8,
    Nitro = 16,
}

/// <summary>The keys of one tick: three bytes, little-endian.</summary>
public record struct InputPacket(ushort Tick, InputKeys Keys)
{
    public readonly void Serialize(BinaryWriter writer)
    {
        writer.Write(Tick);
        writer.Write((byte)Keys);
    }

    public void Deserialize(BinaryReader reader)
    {
        Tick = reader.ReadUInt16();
        Keys = (InputKeys)reader.ReadByte();
    }
}

/// <summary>Announces a player. Wheel positions are not sent, since both sides know them.</summary>
public sealed record JoinPacket
{
    public Vector3[] WheelLocalPositions { get; set; } = [];

    public void Serialize(BinaryWriter writer) { }

    public void Deserialize(BinaryReader reader) { }
}

public readonly record struct AcceleratePacket;
