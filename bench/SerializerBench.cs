/*
 * Measures the serializer in both directions, for JSON and for BSON, on one object built in
 * memory. Write runs once before measuring and stores the text and the bytes that the two reading
 * benchmarks take as input, so those read exactly what the writing ones produce.
 */
using BenchmarkDotNet.Attributes;
using QVX.Serialization;

namespace Bench;

/// <summary>Serialises and deserialises a record of a hundred members, similar to a player's state or a call.</summary>
[MemoryDiagnoser]
public class SerializerBench
{
    /// <summary>
    /// Ten cars with ten members each make the hundred members.
    /// </summary>
    private readonly Garage _garage = new() { Cars = [.. Enumerable.Range(0, 10).Select(index => new Car { Id = $"car {index}" })] };
    private string _json = "";
    private byte[] _bson = [];

    [GlobalSetup]
    public void Write() => (_json, _bson) = (Serializer.SerializeToJson(_garage), Serializer.SerializeToBson(_garage));

    [Benchmark]
    public string ToJson() => Serializer.SerializeToJson(_garage);

    [Benchmark]
    public Garage? FromJson() => Serializer.DeserializeFromJson<Garage>(_json);

    [Benchmark]
    public byte[] ToBson() => Serializer.SerializeToBson(_garage);

    [Benchmark]
    public Garage? FromBson() => Serializer.DeserializeFromBson<Garage>(_bson);

    [Record]
    public sealed class Garage
    {
        public List<Car> Cars { get; set; } = [];
    }

    [Record]
    public sealed class Car
    {
        public string Id { get; set; } = "";
        public bool IsLocked { get; set; }
        public int SerialNumber { get; set; } = 7;
        /// <summary>
        /// Too large for 32 bits, so the value needs the full width of a long.
        /// </summary>
        public long Mileage { get; set; } = 123456789012;
        public float QuarterMileTime { get; set; } = 15.99f;
        public double Durability { get; set; } = 0.83;
        public decimal Price { get; set; } = 1000;
        public DateTime Bought { get; set; } = new(2026, 1, 31, 12, 0, 0, DateTimeKind.Utc);
        /// <summary>
        /// More than a day, so the value has a part for days as well as hours: 1 day and 2 hours.
        /// </summary>
        public TimeSpan Driven { get; set; } = TimeSpan.FromHours(26);
        public Dictionary<string, int> Upgrades { get; set; } = new() { ["Engine"] = 3 };
    }
}
