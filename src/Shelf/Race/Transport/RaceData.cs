using LiteNetLib.Utils;

namespace QVX.Race;

public enum SmileType : byte
{
    None = 0,
    Fun = 1,
    Tired = 2,
    Mockery = 3,
    Angry = 4,
    Sad = 5,
    Disconnect = 6,
    EngineCrashed = 7,
}

/// <summary>The state of a car at one moment of a race. Data from older versions may lack the last fields.</summary>
public sealed class RaceData
{
    public ushort Version { get; set; }
    public long StartTime { get; set; }
    public float Velocity { get; set; }
    public float PositionX { get; set; }
    public float PositionY { get; set; }
    public float RotationX { get; set; }
    public ushort FrontW { get; set; }
    public ushort RearW { get; set; }
    public ushort FrontSkidVolume { get; set; }
    public ushort RearSkidVolume { get; set; }
    public float Speed { get; set; }
    public byte Gear { get; set; }
    public ushort RPM { get; set; }
    public ushort Load { get; set; }
    public SmileType SmileType { get; set; }
    public bool Smoke { get; set; }
    public float Acceleration { get; set; }

    public void ToBytes(NetDataWriter writer)
    {
        writer.Put(Version);
        writer.Put(StartTime);
        writer.Put(Velocity);
        writer.Put(PositionX);
        writer.Put(PositionY);
        writer.Put(RotationX);
        writer.Put(FrontW);
        writer.Put(RearW);
        writer.Put(FrontSkidVolume);
        writer.Put(RearSkidVolume);
        writer.Put(Speed);
        writer.Put(Gear);
        writer.Put(RPM);
        writer.Put(Load);
        writer.Put((byte)SmileType);
        writer.Put(Smoke);
        writer.Put(Acceleration);
    }

    public void FromBytes(NetDataReader reader)
    {
        Version = reader.GetUShort();
        StartTime = reader.GetLong();
        Velocity = reader.GetFloat();
        PositionX = reader.GetFloat();
        PositionY = reader.GetFloat();
        RotationX = reader.GetFloat();
        FrontW = reader.GetUShort();
        RearW = reader.GetUShort();
        FrontSkidVolume = reader.GetUShort();
        RearSkidVolume = reader.GetUShort();
        Speed = reader.GetFloat();
        Gear = reader.GetByte();
        RPM = reader.GetUShort();
        Load = reader.GetUShort();
        SmileType = (SmileType)reader.GetByte();
        if (!reader.EndOfData) Smoke = reader.GetBool();
        Acceleration = reader.EndOfData ? 0 : reader.GetFloat();
    }
}
