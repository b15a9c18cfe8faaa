#nullable disable annotations // Whether a member may be null is declared there; these methods cannot know.

using System.Globalization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Balance.Ref;
using QVX.SerializationData.Items;

namespace QVX.SerializationData.Balance;

/// <summary>
/// Reads the cells of a configuration row. Every method removes the cell that it reads, so that cells left at the end
/// have misspelt names. Missing and empty cells give the type's default value unless stated otherwise.
/// </summary>
public static class BalanceExtensions
{
    /// <summary>Removes a cell and returns its text; null if there is no such cell.</summary>
    public static string GetField(this IBalance balance, string key) =>
        balance.Fields.Remove(key, out var text) ? text : null;

    public static string ImportString(this IBalance balance, string key) => balance.GetField(key);
    public static int ImportInt(this IBalance balance, string key) => ParseInt(balance.GetField(key));
    public static long ImportLong(this IBalance balance, string key) => ParseLong(balance.GetField(key));
    public static decimal ImportDecimal(this IBalance balance, string key) => ParseDecimal(balance.GetField(key));
    public static float ImportFloat(this IBalance balance, string key) => ParseFloat(balance.GetField(key));
    public static double ImportDouble(this IBalance balance, string key) => ParseDouble(balance.GetField(key));
    public static bool ImportBool(this IBalance balance, string key) => ParseBool(balance.GetField(key));
    public static TimeSpan ImportTimeSpan(this IBalance balance, string key) => ParseTimeSpan(balance.GetField(key));
    public static SpriteRef ImportSpriteRef(this IBalance balance, string key) => ParseSpriteRef(balance.GetField(key));
    public static AssetRef ImportAssetRef(this IBalance balance, string key) => ParseAssetRef(balance.GetField(key));

    public static T ImportEnum<T>(this IBalance balance, string key) where T : struct, Enum =>
        ParseEnum<T>(balance.GetField(key));

    public static T? ImportNullableEnum<T>(this IBalance balance, string key) where T : struct, Enum =>
        ParseNullableEnum<T>(balance.GetField(key));

    public static int ParseInt(string text) =>
        string.IsNullOrEmpty(text) ? 0 : int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture);

    public static long ParseLong(string text) =>
        string.IsNullOrEmpty(text) ? 0 : long.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture);

    /// <summary>Parses a number. Commas separate thousands.</summary>
    public static decimal ParseDecimal(string text) =>
        string.IsNullOrEmpty(text) ? 0 : decimal.Parse(text, NumberStyles.Number, CultureInfo.InvariantCulture);

    /// <summary>Parses a number. A comma is a decimal point, unless there is a point as well.</summary>
    public static float ParseFloat(string text) =>
        string.IsNullOrEmpty(text) ? 0 : float.Parse(NormalizeDecimalPoint(text), FloatStyle, CultureInfo.InvariantCulture);

    /// <inheritdoc cref="ParseFloat"/>
    public static double ParseDouble(string text) =>
        string.IsNullOrEmpty(text) ? 0 : double.Parse(NormalizeDecimalPoint(text), FloatStyle, CultureInfo.InvariantCulture);

    public static bool ParseBool(string text) => !string.IsNullOrEmpty(text) && bool.Parse(text);

    public static SpriteRef ParseSpriteRef(string path) =>
        string.IsNullOrEmpty(path) ? SpriteRef.None : SpriteRef.Parse(path);

    public static AssetRef ParseAssetRef(string path) =>
        string.IsNullOrEmpty(path) ? AssetRef.None : AssetRef.Parse(path);

    /// <summary>Parses an enumeration member, ignoring case. An empty text gives the member with the lowest value.</summary>
    public static T ParseEnum<T>(string text) where T : struct, Enum =>
        string.IsNullOrEmpty(text) ? Enum.GetValues<T>()[0] : Enum.Parse<T>(text, ignoreCase: true);

    public static T? ParseNullableEnum<T>(string text) where T : struct, Enum =>
        string.IsNullOrEmpty(text) ? null : ParseEnum<T>(text);

    /// <summary>Reads a colour of six hexadecimal digits without a prefix. Anything else gives black.</summary>
    public static IntColor ImportColor(this IBalance balance, string key) =>
        new(int.TryParse(balance.GetField(key), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var value) ? value : 0);

    /// <summary>
    /// Parses a sum of parts such as <c>1d 12h 30m</c>: years of 365 days, days,
    /// hours, minutes, seconds; milliseconds without a unit.
    /// </summary>
    public static TimeSpan ParseTimeSpan(string text)
    {
        if (string.IsNullOrEmpty(text)) return TimeSpan.Zero;

        var spaced = text.Replace("s", "s ").Replace("m", "m ").Replace("h", "h ").Replace("d", "d ").Replace("y", "y ");
        long ticks = 0;
        foreach (var part in spaced.Split(' ', SplitOptions))
        {
            var digits = part.TakeWhile(character => !char.IsLetter(character)).Count();
            ticks = checked(ticks + long.Parse(part.AsSpan(0, digits), NumberStyles.Integer, CultureInfo.InvariantCulture) * part[digits..] switch
            {
                "" => TimeSpan.TicksPerMillisecond,
                "s" => TimeSpan.TicksPerSecond,
                "m" => TimeSpan.TicksPerMinute,
                "h" => TimeSpan.TicksPerHour,
                "d" => TimeSpan.TicksPerDay,
                "y" => 365 * TimeSpan.TicksPerDay,
                _ => throw new FormatException($"Invalid time format: {spaced}"),
            });
        }
        return new TimeSpan(ticks);
    }

    /// <summary>Reads a date in the format of spreadsheets: days since 30 December 1899, with the time of day as the fraction.</summary>
    public static DateTime ImportDateTime(this IBalance balance, string key)
    {
        var text = balance.GetField(key);
        if (string.IsNullOrEmpty(text)) return DateTime.MinValue;
        try
        {
            return DateTime.FromOADate(ParseDouble(text));
        }
        catch (Exception e) when (e is FormatException or ArgumentException or OverflowException)
        {
            throw new FormatException($"{balance.GetType().Name}:{balance.Name}:{key}: Cannot parse time ({text}), {e.Message}", e);
        }
    }

    /// <summary>Reads names separated by commas. The cell must exist, but may be empty.</summary>
    public static List<T> ImportEnumList<T>(this IBalance balance, string key) where T : struct, Enum =>
        ImportList(balance, key, ',', ParseEnum<T>);

    /// <summary>As <see cref="ImportEnumList{T}"/>, separated by bars.</summary>
    public static List<T> ImportFlagEnum<T>(this IBalance balance, string key) where T : struct, Enum =>
        ImportList(balance, key, '|', ParseEnum<T>);

    /// <inheritdoc cref="ImportEnumList{T}"/>
    public static List<string> ImportStringList(this IBalance balance, string key) => ImportList(balance, key, ',', text => text);

    /// <summary>Reads the cells key_1, key_2 and so on up to the first missing one. Returns null if there is none.</summary>
    public static T[] ImportArray<T>(this IBalance balance, string key, Func<string, T> importHandler)
    {
        ArgumentNullException.ThrowIfNull(importHandler);
        var elements = new List<T>();
        while (balance.GetField($"{key}_{elements.Count + 1}") is { } text) elements.Add(importHandler(text));
        return elements.Count == 0 ? null : [.. elements];
    }

    public static string[] ImportStringArray(this IBalance balance, string key) => balance.ImportArray(key, text => text);
    public static int[] ImportIntArray(this IBalance balance, string key) => balance.ImportArray(key, ParseInt);
    public static float[] ImportFloatArray(this IBalance balance, string key) => balance.ImportArray(key, ParseFloat);
    public static TimeSpan[] ImportTimeSpanArray(this IBalance balance, string key) => balance.ImportArray(key, ParseTimeSpan);

    /// <summary>Reads the cells key_1, key_2 and so on, each as a list separated by commas. Empty lists are left out.</summary>
    public static T[][] ImportTwoDimensionalArray<T>(this IBalance balance, string key, Func<string, T> importHandler)
    {
        var rows = balance.ImportArray(key, row => row.Split(',', SplitOptions).Select(importHandler).ToArray())
            ?.Where(row => row.Length > 0).ToArray();
        return rows is null or [] ? null : rows;
    }

    public static float[][] ImportFloatTwoDimensionalArray(this IBalance balance, string key) =>
        balance.ImportTwoDimensionalArray(key, ParseFloat);

    /// <summary>Returns the record that the cell names; null for an empty cell.</summary>
    public static T ImportBalance<T>(this IBalance balance, string key) where T : class, IBalance =>
        balance.Db.ParseBalance<T>(balance.GetField(key));

    public static T[] ImportBalanceArray<T>(this IBalance balance, string key) where T : class, IBalance =>
        balance.ImportArray(key, balance.Db.ParseBalance<T>);

    /// <summary>Reads the car classes in the cells key_1, key_2 and so on. For an empty list, key_1 must exist and be empty.</summary>
    public static List<CarClassBalance> ImportClasses(this IBalance balance, string key) =>
        [.. (balance.ImportBalanceArray<CarClassBalance>(key) ?? throw Missing(balance, key + "_1")).Where(carClass => carClass is not null)];

    public static T ParseBalance<T>(this IBalanceDatabase db, string name) where T : class, IBalance =>
        string.IsNullOrEmpty(name) ? null : db.Get<T>(name);

    /// <summary>Reads an item from key_Item and a whole number from key_Amount.</summary>
    public static ItemAmount ImportItemAmount(this IBalance balance, string key)
    {
        var item = balance.ImportBalance<Item>(key + "_Item");
        return item is null ? ItemAmount.None : new ItemAmount(item, balance.ImportLong(key + "_Amount"));
    }

    /// <summary>Reads the amounts key_1, key_2 and so on up to the first without an item. Amounts of the same item are summed.</summary>
    public static ItemArray ImportItemArray(this IBalance balance, string key)
    {
        var items = new ItemArray();
        for (var number = 1; balance.ImportItemAmount($"{key}_{number}") is { Item: not null } amount; number++)
            items.Merge(amount);
        return items;
    }

    /// <summary>
    /// Reads a reward for each car class, from the cells key_ followed by the name
    /// of the class. The result is in the order of the classes.
    /// </summary>
    public static RewardBalance[] ImportRewardByCarClassBalance(this IBalance balance, string key)
    {
        var classes = balance.Db.GetAll<CarClassBalance>();
        var rewards = new RewardBalance[classes.Length];
        foreach (var carClass in classes)
            rewards[carClass.Order - 1] = balance.ImportBalance<RewardBalance>($"{key}_{carClass.Name}");
        return rewards;
    }

    private const NumberStyles FloatStyle = NumberStyles.Float | NumberStyles.AllowThousands | NumberStyles.AllowTrailingSign;

    private const StringSplitOptions SplitOptions = StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries;

    private static string NormalizeDecimalPoint(string text) => text.Contains('.') ? text : text.Replace(',', '.');

    private static List<T> ImportList<T>(IBalance balance, string key, char separator, Func<string, T> parse)
    {
        var text = balance.GetField(key) ?? throw Missing(balance, key);
        return [.. text.Split(separator, SplitOptions).Select(parse)];
    }

    private static KeyNotFoundException Missing(IBalance balance, string key) =>
        new($"{balance.GetType().Name}:{balance.Name}: {key} is missing");
}
