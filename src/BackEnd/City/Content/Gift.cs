using System.Globalization;
using QVX.Serialization;
using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>Something that an offer or a box gives.</summary>
/// <param name="Name">The name of an item, a token or a box.</param>
[Record(RecordModule.Data)]
public sealed record Gift(string Name, int Amount)
{
    /// <summary>Parses a list such as "3 hard, plug_rare". Without a number, the amount is 1.</summary>
    public static Gift[] Parse(string? text) => [.. (text ?? "").Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
        .Select(part => part.Split(' ', StringSplitOptions.RemoveEmptyEntries) switch
        {
            [var name] => new Gift(name, 1),
            [var amount, var name] => new Gift(name, int.Parse(amount, NumberStyles.None, CultureInfo.InvariantCulture)),
            _ => throw new FormatException($"'{part}' is not a gift: write an amount and a name, such as '3 hard'"),
        })];
}

internal static class GiftExtensions
{
    public static Gift[] ImportGifts(this IBalance balance, string key) => Gift.Parse(balance.ImportString(key));
}
