using System.Globalization;
using Newtonsoft.Json;

namespace QVX.Serialization;

/// <summary>Writes dates as UTC ticks. A date of unspecified kind is taken to be UTC.</summary>
public sealed class DateTimeUtcConverter : JsonConverter
{
    public override bool CanConvert(Type objectType) => objectType == typeof(DateTime) || objectType == typeof(DateTime?);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        writer.WriteValue(ToUniversalTimeIfNeeded((DateTime)value!).Ticks);

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        switch (reader.Value)
        {
            case long ticks:
                return FromTicks(ticks, reader);
            case string text when long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var ticks):
                return FromTicks(ticks, reader);
            case string text when DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var date):
                return ToUniversalTimeIfNeeded(date);
            case DateTime date:
                return ToUniversalTimeIfNeeded(date);
            case null when reader.TokenType == JsonToken.Null && objectType == typeof(DateTime?):
                return null;
            default:
                reader.Skip(); // an object or a list is skipped as a whole, or the rest of the document would be misread
                return default(DateTime);
        }
    }

    public static DateTime ToUniversalTimeIfNeeded(DateTime value) =>
        value.Kind == DateTimeKind.Local ? value.ToUniversalTime() : value;

    private static DateTime FromTicks(long ticks, JsonReader reader) =>
        ticks >= DateTime.MinValue.Ticks && ticks <= DateTime.MaxValue.Ticks
            ? new DateTime(ticks)
            : throw new JsonSerializationException($"{ticks} ticks are outside the range of dates. Path '{reader.Path}'.");
}
