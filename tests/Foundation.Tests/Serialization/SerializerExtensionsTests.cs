using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote.Serializer;
using QVX.Serialization;
using QVX.Tests.Logging;

namespace QVX.Tests.Serialization;

[Collection(nameof(LogTests))]
public class SerializerExtensionsTests
{
    [Theory]
    [InlineData("no Base64!")]
    [InlineData("eyIkdHlwZSI6IkEuQiwgQyJ9")] // {"$type":"A.B, C"}
    public void UnreadableTextIsLoggedAndReturnsFalse(string text)
    {
        using var log = new RecordedLog();

        Assert.False(new Json().TryDeserializeFromString<object>(text, out var output));
        Assert.Null(output);
        Assert.StartsWith("Deserialization failed System.", Assert.Single(log.Errors).Message);
    }

    [Fact]
    public void ARecordWithoutItsAttributeIsLoggedAndReturnsFalse()
    {
        using var log = new RecordedLog();

        Assert.False(new Json().TrySerializeAsString(this, out var output));
        Assert.Null(output);
        Assert.StartsWith("Serialization failed System.", Assert.Single(log.Errors).Message);
    }

    [Fact]
    public void SerializedTextCanBeReadAgain()
    {
        Assert.True(new Json().TrySerializeAsString(new[] { 1, 2 }, out var text));
        Assert.True(new Json().TryDeserializeFromString<int[]>(text!, out var output));
        Assert.Equal([1, 2], output!);
    }

    private sealed class Json : IMethodSerializer
    {
        public void Serialize<TInput>(TInput input, Stream outputStream) => Serializer.SerializeToJson(input, outputStream);
        public TOutput? Deserialize<TOutput>(Stream inputStream) => Serializer.DeserializeFromJson<TOutput>(inputStream);
    }
}
