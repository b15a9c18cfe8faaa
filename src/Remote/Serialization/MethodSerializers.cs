using Stored = QVX.Serialization.Serializer;

namespace QVX.Cloud.Shared.Remote.Serializer;

/// <summary>JSON with type names and references: the form of remote calls.</summary>
public sealed class JsonMarkupMethodSerializer : IMethodSerializer
{
    public void Serialize<TInput>(TInput input, Stream outputStream) => Stored.SerializeToJson(input, outputStream);
    public TOutput? Deserialize<TOutput>(Stream inputStream) => Stored.DeserializeFromJson<TOutput>(inputStream);
}

/// <summary>Plain JSON, for peers that know nothing of the game's types.</summary>
public sealed class JsonMethodSerializer : IMethodSerializer
{
    public void Serialize<TInput>(TInput input, Stream outputStream) => JsonSerializationUtils.SerializeObject(input, outputStream);
    public TOutput? Deserialize<TOutput>(Stream inputStream) => (TOutput?)JsonSerializationUtils.DeserializeObject(inputStream, typeof(TOutput));
}

/// <summary>The form of stored data.</summary>
public sealed class BsonMethodSerializer : IMethodSerializer
{
    public void Serialize<TInput>(TInput input, Stream outputStream) => Stored.SerializeToBson(input, outputStream);
    public TOutput? Deserialize<TOutput>(Stream inputStream) => Stored.DeserializeFromBson<TOutput>(inputStream);
}

/// <summary>Writes and reads what is stored.</summary>
public static class DataSerializer
{
    public static IMethodSerializer Instance { get; } = new BsonMethodSerializer();
}
