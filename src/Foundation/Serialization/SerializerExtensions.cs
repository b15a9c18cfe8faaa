using System.Runtime.Serialization;
using QVX.Cloud.Shared.Remote.Serializer;

namespace QVX.Cloud.Shared.Extensions;

/// <summary>Converts values to serialized bytes or Base64 text and back.</summary>
public static class SerializerExtensions
{
    public static byte[] SerializeAsArray<TInput>(this IMethodSerializer serializer, TInput input)
    {
        using var output = new MemoryStream();
        serializer.Serialize(input, output);
        return output.ToArray();
    }

    public static string SerializeAsString<TInput>(this IMethodSerializer serializer, TInput input) =>
        Convert.ToBase64String(serializer.SerializeAsArray(input));

    public static TOutput? DeserializeFromString<TOutput>(this IMethodSerializer serializer, string input)
    {
        using var stream = new MemoryStream(Convert.FromBase64String(input), writable: false);
        return serializer.Deserialize<TOutput>(stream);
    }

    /// <summary>Returns false if the value is not serializable. Other exceptions propagate to the caller.</summary>
    public static bool TrySerializeAsString<TInput>(this IMethodSerializer serializer, TInput input, out string? output)
    {
        try
        {
            output = serializer.SerializeAsString(input);
            return true;
        }
        catch (SerializationException e)
        {
            Log.Error($"Serialization failed {e}");
            output = null;
            return false;
        }
    }

    /// <summary>Returns false if the text is not Base64 or the document cannot be read. Other exceptions propagate to the caller.</summary>
    public static bool TryDeserializeFromString<TOutput>(this IMethodSerializer serializer, string input, out TOutput? output)
    {
        try
        {
            output = serializer.DeserializeFromString<TOutput>(input);
            return true;
        }
        catch (Exception e) when (e is SerializationException or FormatException)
        {
            Log.Error($"Deserialization failed {e}");
            output = default;
            return false;
        }
    }
}
