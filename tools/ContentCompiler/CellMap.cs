namespace QVX.Content;

/// <summary>The cells of a row, as records read them. It remembers the last one read, which is the cause if reading fails.</summary>
internal sealed class CellMap(Row row) : Dictionary<string, string>(row.Cells.Select(cell => KeyValuePair.Create(cell.Key, cell.Value.Text))),
    IDictionary<string, string>
{
    public string LastKey { get; private set; } = "";

    /// <summary>The last cell read; null if it does not exist.</summary>
    public Cell? Last => row.Cells.TryGetValue(LastKey, out var cell) ? cell : null;

    bool IDictionary<string, string>.TryGetValue(string key, out string value) => TryGetValue(LastKey = key, out value!);
}
