/*
 * Lets tests build balance records from short texts: Row turns them into cells, and Import reads
 * those into a new record and adds it to the database.
 */
using Balance;
using QVX.SerializationData.Balance;

namespace QVX.Tests.Balance;

/// <summary>Imports records from cells, as <c>"Key = text"</c>.</summary>
internal static class Sheet
{
    public static T Import<T>(this BalanceDatabase database, string name, params string[] cells) where T : IBalance, new()
    {
        var record = new T();
        // A record whose import throws doesn't reach the database.
        record.Import(Row([$"Name = {name}", .. cells]), database);
        database.Add(record);
        return record;
    }

    /// <summary>
    /// Splits at the first equals sign, so the text may contain more of them; a repeated key
    /// throws.
    /// </summary>
    public static Dictionary<string, string> Row(params string[] cells) => cells
        .Select(cell => cell.Split('=', 2)).ToDictionary(cell => cell[0].Trim(), cell => cell[1].Trim());
}
