using System.Text.RegularExpressions;
using Balance;
using QVX.SerializationData.Balance;

namespace QVX.Content;

/// <summary>Explains an error in a cell to its author. The exceptions themselves are meant for programmers.</summary>
internal static partial class ErrorExplanation
{
    /// <param name="text">Null if the cell does not exist.</param>
    public static string For(Exception error, Type record, string key, string? text, BalanceDatabase database)
    {
        if (text is null) return "is missing";
        if (error is IndexOutOfRangeException) return "the Order of the car classes must be 1, 2, 3 and so on";
        if (error is KeyNotFoundException) return $"there is no record '{text}'";
        if (error is InvalidCastException && database.FirstOrDefault(other => other.Name == text) is { } other)
            return $"'{text}' is a {other.GetType().Name}, which is not allowed here";

        var type = MemberType(record, key);
        return error is OverflowException ? $"'{text}' is too large"
            : type == typeof(TimeSpan) ? $"'{text}' is not a duration such as '1d 12h 30m'"
            : type == typeof(DateTime) ? $"'{text}' is not a date such as '@2026-01-31'"
            : type == typeof(bool) ? $"'{text}' is neither true nor false"
            : type is { IsEnum: true } ? $"'{text}' is not one of {string.Join(", ", Enum.GetNames(type))}"
            : error is FormatException ? $"'{text}' is not a number"
            : $"'{text}': {error.Message}";
    }

    /// <summary>Returns the type of the property with this key, or that of the elements if it is a list.</summary>
    private static Type? MemberType(Type record, string key)
    {
        var type = (record.GetProperty(key) ?? record.GetProperty(ListNumber.Replace(key, "")))?.PropertyType;
        type = type?.GetElementType() ?? (type is { IsGenericType: true } ? type.GetGenericArguments()[0] : type);
        return type;
    }

    [GeneratedRegex(@"_\d+$")]
    private static partial Regex ListNumber { get; }
}
