namespace QVX.Net.Packets;

/// <summary>The phases of the race as server ticks; the burnout tick is −1 in a race without one.</summary>
public record struct LaunchPacket(long LaunchTick, long StartTick, long BurnoutTick, long MoveToStartTick, long AutoStartTick)
    : IPacket<LaunchPacket>
{
    public readonly void Write(PacketWriter writer)
    {
        writer.Write(LaunchTick);
        writer.Write(StartTick);
        writer.Write(BurnoutTick);
        writer.Write(MoveToStartTick);
        writer.Write(AutoStartTick);
    }

    public static LaunchPacket Read(ref PacketReader reader) =>
        new(reader.ReadInt64(), reader.ReadInt64(), reader.ReadInt64(), reader.ReadInt64(), reader.ReadInt64());

    public override readonly string ToString() =>
        $"{LaunchTick}, burnout: {BurnoutTick} move: {MoveToStartTick} start: {StartTick} autoStart: {AutoStartTick}";
}

/// <summary>The tick that the server has just simulated. Clients use it to keep their lead constant.</summary>
public record struct ServerTick(long Tick) : IPacket<ServerTick>
{
    public readonly void Write(PacketWriter writer) => writer.Write(Tick);

    public static ServerTick Read(ref PacketReader reader) => new(reader.ReadInt64());
}

/// <summary>A car's finish as the server measured it.</summary>
/// <param name="Time">Seconds after the start.</param>
public record struct FinishPacket(int CarIndex, long Tick, float Time) : IPacket<FinishPacket>
{
    public readonly void Write(PacketWriter writer)
    {
        writer.Write(CarIndex);
        writer.Write(Tick);
        writer.Write(Time);
    }

    public static FinishPacket Read(ref PacketReader reader) => new(reader.ReadInt32(), reader.ReadInt64(), reader.ReadSingle());
}
