namespace QVX.Net.Packets;

/// <summary>
/// Synchronises the clocks. The client sends its own time; the server returns it together with its current time and its start time.
/// </summary>
public record struct SyncTimePacket(DateTime ClientTime, DateTime ServerTime, DateTime ServerStartTime) : IPacket<SyncTimePacket>
{
    public readonly void Write(PacketWriter writer)
    {
        writer.Write(ClientTime);
        writer.Write(ServerTime);
        writer.Write(ServerStartTime);
    }

    public static SyncTimePacket Read(ref PacketReader reader) =>
        new(reader.ReadDateTime(), reader.ReadDateTime(), reader.ReadDateTime());
}

/// <summary>A player's id, and in the server's answer whether that player is admitted.</summary>
public record struct AuthPacket(string? Id, bool Result) : IPacket<AuthPacket>
{
    public readonly void Write(PacketWriter writer)
    {
        writer.Write(Id);
        writer.Write(Result);
    }

    public static AuthPacket Read(ref PacketReader reader) => new(reader.ReadString(), reader.ReadBoolean());
}

/// <summary>The server has created the race and accepts requests.</summary>
public record struct ServerReadyPacket : IPacket<ServerReadyPacket>;

/// <summary>The player is ready to race.</summary>
public record struct ReadyPacket : IPacket<ReadyPacket>;

/// <summary>The race is over for everybody.</summary>
public record struct RaceFinishedPacket : IPacket<RaceFinishedPacket>;
