using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Vantra;

/// <summary>Converts the engine's types for Newtonsoft's serializer, in the format of <see cref="PlainJson"/>.</summary>
public sealed class VantraTypeConverter : JsonConverter
{
    /// <summary>The stored form of a <see cref="Box"/>, which has no fields of its own.</summary>
    private sealed class Bounds
    {
        [JsonProperty("center")] public Vector3 Center { get; set; }
        [JsonProperty("extents")] public Vector3 Extents { get; set; }
    }

    public static bool IsVantraEngineType(Type type) => type.Assembly == typeof(EngineObject).Assembly;

    public override bool CanConvert(Type objectType) => IsVantraEngineType(objectType);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => writer.WriteRawValue(value switch
    {
        null => "null",
        Box box => JsonConvert.SerializeObject(new Bounds { Center = box.Center, Extents = box.Extents }),
        _ => PlainJson.Write(value),
    });

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null) return null;
        var text = JToken.Load(reader).ToString(Formatting.None);
        if (objectType != typeof(Box)) return PlainJson.Read(text, objectType);
        var bounds = JsonConvert.DeserializeObject<Bounds>(text)!;
        return new Box(bounds.Center, bounds.Extents);
    }
}
