using System.Runtime.Serialization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Bson;
using Newtonsoft.Json.Linq;
using QVX.Serialization;

namespace QVX.Tests.Serialization;

public class SerializerTests
{
    public static TheoryData<bool> Forms => [false, true];

    [Theory, MemberData(nameof(Forms))]
    public void AnObjectGraphIsRestoredCompletely(bool bson)
    {
        var car = new Car("wren") { Built = new DateTime(2012, 3, 4, 5, 6, 7, DateTimeKind.Utc), Version = new Version(1, 2, 3) };
        car.Rival = new Car("heron") { Rival = car };
        car.Parts.Add(new Engine { Torque = 180.5m, Bytes = [1, 2, 255] });
        car.Parts.Add(new Wheel { Pressure = TimeSpan.FromMinutes(90) });
        car.Parts.Add(car.Parts[0]);
        car.Best[Distance.Distance14] = car.Parts[1];

        car.Spare = new Engine { Torque = 1 };

        var read = RoundTrip(car, bson);

        Assert.Equal("wren", read.Name);
        Assert.Equal(car.Built, read.Built);
        Assert.Null(read.Sold);
        Assert.Equal(car.Version, read.Version);
        Assert.Same(read, read.Rival!.Rival);
        Assert.Equal("heron", read.Rival.Name);
        Assert.Equal([3.5, 2], read.Gears);
        Assert.Equal((1, 0), (read.Spare.Torque, Engine.None.Torque));
        Assert.Equal(3, read.Parts.Count);
        Assert.Same(read.Parts[0], read.Parts[2]);
        Assert.Equal(180.5m, ((Engine)read.Parts[0]).Torque);
        Assert.Equal([1, 2, 255], ((Engine)read.Parts[0]).Bytes!);
        Assert.Equal(TimeSpan.FromMinutes(90), ((Wheel)read.Best[Distance.Distance14]).Pressure);
    }

    [Fact]
    public void JsonContainsTypesAndReferencesButNoComputedMembers()
    {
        var wheel = new Wheel { Pressure = TimeSpan.FromHours(26) };
        const string type = "QVX.Tests.Serialization.SerializerTests+Wheel, QVX.Cloud.Shared.Vantra";

        Assert.Equal($$"""{"$id":"1","$type":"{{type}}","Pressure":"1.02:00:00"}""", Serializer.SerializeToJson(wheel));
        Assert.Equal($$"""[{"$id":"1","$type":"{{type}}","Pressure":"1.02:00:00"},{"$ref":"1"}]""",
            Serializer.SerializeToJson(new[] { wheel, wheel }));
        Assert.Equal("null", Serializer.SerializeToJson(null));
    }

    [Fact]
    public void AnEnvelopeContainsTheTypeOfItsRecord()
    {
        var binary = Serializer.ToBinary(new Engine { Torque = 5 });

        var envelope = JObject.Load(new BsonDataReader(new MemoryStream(binary)));
        Assert.Equal(["$id", "$type", "Type", "Payload"], envelope.Properties().Select(p => p.Name));
        Assert.Equal("QVX.Serialization.BinaryObjectEnvelop, Serialization", (string?)envelope["$type"]);
        Assert.Equal(JTokenType.Bytes, envelope["Payload"]!.Type);

        Assert.Equal(5, Serializer.FromBinary<Engine>(binary)!.Torque);
        Assert.Throws<SerializationException>(() => Serializer.FromBinary<OtherBinary>(binary));
        Assert.Throws<SerializationException>(() => Serializer.FromBinary(null));
        Assert.Throws<SerializationException>(() => Serializer.FromBinary(
            Serializer.SerializeToBson(new BinaryObjectEnvelop { Type = typeof(Wheel).FullName, Payload = [] })));
    }

    [Theory]
    [InlineData("QVX.Tests.Serialization.SerializerTests+Wheel, QVX.Cloud.Shared.Vantra", typeof(Wheel))]
    [InlineData("Old.Names.Tyre, Old", typeof(Wheel))]
    [InlineData("Somewhere.Else.BinaryObjectEnvelop, Elsewhere", typeof(BinaryObjectEnvelop))]
    [InlineData("System.Collections.Generic.Dictionary`2[[System.String, System.Private.CoreLib],[System.Object, mscorlib]], System.Private.CoreLib",
        typeof(Dictionary<string, object>))]
    public void KnownNamesAreResolvedToTheirTypes(string name, Type expected) =>
        Assert.IsType(expected, Serializer.DeserializeFromJson<object>($$"""{"$type":"{{name}}"}"""));

    [Theory]
    [InlineData("System.IO.FileInfo", "System.IO.FileSystem")]
    [InlineData("System.IO.FileInfo", "System.Private.CoreLib")]
    [InlineData("System.Diagnostics.Process", "System.Diagnostics.Process")]
    [InlineData("QVX.Tests.Serialization.SerializerTests", "Foundation.Tests")]
    [InlineData("QVX.Tests.Serialization.SerializerTests+Unmarked", "QVX.Cloud.Shared.Vantra")]
    [InlineData("QVX.Tests.Serialization.SerializerTests+Wheel", "Another.Module")]
    [InlineData("System.Collections.Generic.List`1[[System.IO.FileInfo, System.Private.CoreLib]]", "mscorlib")]
    [InlineData("System.Collections.Generic.List`1[[System.String, mscorlib],[System.String, mscorlib]]", "mscorlib")]
    [InlineData("System.IO.FileInfo[]", "mscorlib")]
    [InlineData("System.String[,]", "mscorlib")]
    public void UnknownNamesAreRefused(string type, string module)
    {
        var error = Assert.Throws<SerializationException>(() =>
            Serializer.DeserializeFromJson<Holder>($$$"""{"Value":{"$type":"{{{type}}}, {{{module}}}","FileName":"x"}}"""));
        Assert.Equal($"Unable to find type [{type} {module}]", error.Message);
    }

    [Fact]
    public void SerializingARecordWithoutItsAttributeFails() =>
        Assert.Throws<SerializationException>(() => Serializer.SerializeToJson(new Holder { Value = new Unmarked() }));

    [Theory]
    [InlineData("630822816000000000", 630822816000000000)]
    [InlineData("\" 630822816000000000\"", 630822816000000000)]
    [InlineData("\"2000-01-01T00:00:00Z\"", 630822816000000000)]
    [InlineData("\"2000-01-01T02:00:00+02:00\"", 630822816000000000)]
    [InlineData("\"soon\"", 0)]
    [InlineData("null", 0)]
    [InlineData("1.5", 0)]
    [InlineData("{\"a\":[1,{}]}", 0)]
    public void DatesAreReadInManyFormats(string json, long ticks)
    {
        var read = Serializer.DeserializeFromJson<Dated>($$"""{"At":{{json}},"After":7}""")!;
        Assert.Equal((ticks, 7), (read.At.Ticks, read.After));
    }

    [Fact]
    public void ADateOutsideOfTheCalendarIsAnError() =>
        Assert.Throws<SerializationException>(() => Serializer.DeserializeFromJson<Dated>("""{"At":-1}"""));

    [Fact]
    public void WrappedBytesAreAlsoRead()
    {
        var engine = Serializer.DeserializeFromJson<Engine>(
            """{"Bytes":{"$type":"System.Byte[], mscorlib","$value":"AQL/"},"Torque":3}""")!;
        Assert.Equal([1, 2, 255], engine.Bytes!);
        Assert.Equal(3, engine.Torque);
    }

    /// <summary>Changes each byte of a document in every way that matters to the format, and truncates the document at every length.</summary>
    [Theory, MemberData(nameof(Forms))]
    public void ADamagedDocumentIsEitherReadOrFailsWithTheSameExceptionType(bool bson)
    {
        var car = new Car("wren") { Version = new Version(1, 2), Parts = { new Engine { Torque = 1.5m, Bytes = [1, 2] }, new Wheel { Pressure = TimeSpan.FromHours(1) } } };
        var whole = bson ? Serializer.SerializeToBson(car) : Encoding.UTF8.GetBytes(Serializer.SerializeToJson(car));
        var damaged = Enumerable.Range(0, whole.Length).SelectMany(place => new byte[] { 0, 1, 3, 8, 16, (byte)'"', (byte)'{', 255 }.Select(value =>
        {
            var copy = whole.ToArray();
            copy[place] = value;
            return copy;
        }).Append(whole[..place]));

        var errors = damaged.Select(document => Record.Exception(() => bson
            ? Serializer.DeserializeFromBson<Car>(document)
            : Serializer.DeserializeFromJson<Car>(Encoding.UTF8.GetString(document))));
        Assert.Equal([typeof(SerializationException)], errors.Where(error => error is not null).Select(error => error!.GetType()).Distinct());
    }

    [Fact]
    public void GeneratingTypesForForgedNamesHasALimitThatOwnTypesDoNotReach()
    {
        var name = "System.String, mscorlib";
        var isRefused = false;
        for (var i = 0; i < 1000 && !isRefused; i++)
        {
            var type = name = i % 20 == 0 ? $"System.Collections.Generic.HashSet`1[[System.Int32, mscorlib]], mscorlib" : name;
            name = $"System.Collections.Generic.Dictionary`2[[System.{(TypeCode)(3 + i / 20 % 11)}, mscorlib],[{name}]], mscorlib";
            isRefused = Record.Exception(() => Serializer.DeserializeFromJson<object>($$"""{"$type":"{{name}}"}""")) is SerializationException;
        }
        Assert.True(isRefused);
        Assert.Equal(Distance.Distance14, RoundTrip(new Car("wren") { Best = { [Distance.Distance14] = new Wheel() } }, bson: false).Best.Keys.Single());
    }

    [Theory, MemberData(nameof(Forms))]
    public void DeeplyNestedRecordsAreRestoredAndEndlessOnesRefused(bool bson)
    {
        Assert.Equal(400, Depth(RoundTrip(Chain(400), bson)));
        Assert.Throws<SerializationException>(() => RoundTrip(Chain(600), bson));
    }

    [Theory]
    [InlineData(0x02, 1 << 30)] // a string
    [InlineData(0x05, 1 << 30)] // a binary
    [InlineData(0x05, -1)]
    [InlineData(0x03, int.MaxValue)] // a document
    public void ABsonLengthBeyondTheDocumentIsRefusedBeforeAllocatingMemory(byte element, int length)
    {
        byte[] document = [16, 0, 0, 0, element, (byte)'A', 0, .. BitConverter.GetBytes(length), 0, 1, 2, 3, 0];

        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<SerializationException>(() => Serializer.DeserializeFromBson<Dictionary<string, object>>(document));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
    }

    [Fact]
    public void StreamsStayOpenAndNeedNoSeeking()
    {
        var stream = new MemoryStream();
        Serializer.SerializeToJson("é", stream);
        Assert.Equal("\"é\"", Encoding.UTF8.GetString(stream.ToArray()));

        Serializer.SerializeToBson(new[] { 1, 2 }, stream = new MemoryStream());
        Assert.Equal([1, 2], Serializer.DeserializeFromBson<List<int>>(new ForwardStream(stream.ToArray()))!);
    }

    [Fact]
    public void SeveralDocumentsCanBeReadFromOneStream()
    {
        var stream = new MemoryStream();
        Serializer.SerializeToBson(new Dated { After = 1 }, stream);
        Serializer.SerializeToBson(new Dated { After = 2 }, stream);
        stream.Position = 0;

        Assert.Equal([1, 2], new[] { 0, 0 }.Select(_ => Serializer.DeserializeFromBson<Dated>(stream)!.After));
    }

    private static T RoundTrip<T>(T value, bool bson) => bson
        ? Serializer.DeserializeFromBson<T>(Serializer.SerializeToBson(value))!
        : Serializer.DeserializeFromJson<T>(Serializer.SerializeToJson(value))!;

    private static Holder Chain(int length)
    {
        var first = new Holder();
        for (var i = 1; i < length; i++) first = new Holder { Value = first };
        return first;
    }

    private static int Depth(Holder? holder) => holder is null ? 0 : 1 + Depth((Holder?)holder.Value);

    [Record]
    private interface IPart;

    [Record]
    private sealed class Car
    {
        [JsonProperty] private readonly string _name = "";

        public Car() { }
        public Car(string name) => _name = name;

        [JsonIgnore] public string Name => _name;
        public DateTime Built { get; set; }
        public DateTime? Sold { get; set; }
        public Version? Version { get; internal set; }
        public Car? Rival { get; set; }
        public List<IPart> Parts { get; } = [];
        public Dictionary<Distance, IPart> Best { get; private set; } = [];
        public List<double> Gears { get; set; } = [3.5, 2];
        public Engine Spare { get; set; } = Engine.None;
    }

    [Record]
    private sealed class Engine : IPart, IBinarySerializable
    {
        public static readonly Engine None = new();

        public decimal Torque { get; set; }
        public byte[]? Bytes { get; set; }
    }

    [Record, SerializationKnownAs("Old", "Old.Names.Tyre")]
    private sealed class Wheel : IPart
    {
        public TimeSpan Pressure { get; set; }
        public double Hours => Pressure.TotalHours;
    }

    [Record]
    private sealed class OtherBinary : IBinarySerializable;

    [Record]
    private sealed class Holder
    {
        public object? Value { get; set; }
    }

    [Record]
    private sealed class Dated
    {
        public DateTime At { get; set; }
        public int After { get; set; }
    }

    private sealed class Unmarked;

    private sealed class ForwardStream(byte[] bytes) : MemoryStream(bytes)
    {
        public override bool CanSeek => false;
        public override long Length => throw new NotSupportedException();
    }
}
