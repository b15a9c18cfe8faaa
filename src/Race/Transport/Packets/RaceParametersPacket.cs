namespace QVX.Net.Packets;

/// <summary>Everything that a client needs to create the server's race.</summary>
public record struct RaceParametersPacket(
    float Distance, bool IsWetAsphalt, bool IsBurnout, RaceParametersPacket.RaceCar[] Cars, int OwnCarIndex)
    : IPacket<RaceParametersPacket>
{
    /// <param name="Name">The model's asset name.</param>
    /// <param name="CarObjectId">The car's id in its owner's state; empty for a car without an owner.</param>
    /// <param name="UpgradesRandState">The seed of a bot's upgrades; 0 if they are not random.</param>
    public record struct RaceCar(string? Name, string? CarObjectId, bool HasNitro, bool Ai, ulong UpgradesRandState)
    {
        internal const int SmallestSize = 2 + 2 + 1 + 1 + 8;
    }

    public readonly void Write(PacketWriter writer)
    {
        writer.Write(Distance);
        writer.Write(IsWetAsphalt);
        writer.Write(IsBurnout);
        writer.Write(Cars.Length);
        foreach (var car in Cars)
        {
            writer.Write(car.Name);
            writer.Write(car.CarObjectId);
            writer.Write(car.HasNitro);
            writer.Write(car.Ai);
            writer.Write(car.UpgradesRandState);
        }
        writer.Write(OwnCarIndex);
    }

    public static RaceParametersPacket Read(ref PacketReader reader)
    {
        float distance = reader.ReadSingle();
        bool isWetAsphalt = reader.ReadBoolean();
        bool isBurnout = reader.ReadBoolean();
        var cars = new RaceCar[reader.ReadCount(RaceCar.SmallestSize)];
        for (int i = 0; i < cars.Length; i++)
            cars[i] = new RaceCar(reader.ReadString(), reader.ReadString(), reader.ReadBoolean(), reader.ReadBoolean(), reader.ReadUInt64());
        return new RaceParametersPacket(distance, isWetAsphalt, isBurnout, cars, reader.ReadInt32());
    }
}
