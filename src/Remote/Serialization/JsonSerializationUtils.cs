using System.Text;
using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Remote.Serializer;

/// <summary>Plain JSON in UTF-8. Streams stay open.</summary>
public static class JsonSerializationUtils
{
    private static readonly UTF8Encoding Utf8 = new(encoderShouldEmitUTF8Identifier: false);

    public static JsonSerializer GetSerializer() => new();

    public static void SerializeObject(object? input, Stream outputStream)
    {
        using var writer = new StreamWriter(outputStream, Utf8, leaveOpen: true);
        GetSerializer().Serialize(writer, input);
    }

    public static object? DeserializeObject(Stream input, Type targetType)
    {
        using var reader = new StreamReader(input, leaveOpen: true);
        return GetSerializer().Deserialize(reader, targetType);
    }
}
