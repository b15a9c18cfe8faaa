using Newtonsoft.Json;

namespace QVX.Serialization;

/// <summary>
/// Writes byte arrays as Base64 in JSON and as binary data in BSON. By default the library wraps
/// them in an object that names the array's type; that form is still read.
/// </summary>
internal sealed class ByteArrayConverter : JsonConverter<byte[]>
{
    public override void WriteJson(JsonWriter writer, byte[]? value, JsonSerializer serializer) => writer.WriteValue(value);

    public override byte[]? ReadJson(JsonReader reader, Type objectType, byte[]? existingValue, bool hasExistingValue, JsonSerializer serializer)
    {
        if (reader.TokenType != JsonToken.StartObject) return ReadBytes(reader);

        byte[]? bytes = null;
        while (reader.Read() && reader.TokenType == JsonToken.PropertyName)
        {
            var isValue = reader.Value is "$value";
            reader.Read();
            if (isValue) bytes = ReadBytes(reader);
            else reader.Skip();
        }
        return bytes;
    }

    private static byte[]? ReadBytes(JsonReader reader) => reader.Value switch
    {
        null when reader.TokenType == JsonToken.Null => null,
        byte[] bytes => bytes,
        string text => Convert.FromBase64String(text),
        _ => throw new JsonSerializationException($"Expected bytes, but found {reader.TokenType}. Path '{reader.Path}'."),
    };
}
