namespace QVX.Content;

/// <summary>The cells of a row as records read them. It remembers the last one, which is at fault if reading fails.</summary>
internal sealed class CellMap(Row row) : Dictionary<string, string>(row.Cells.Select(cell => KeyValuePair.Create(cell.Key, cell.Value.Text))),
    IDictionary<string, string>
{
    public Place LastRead { get; private set; } = row.Place;

    bool IDictionary<string, string>.Remove(string key)
    {
        if (row.Cells.TryGetValue(key, out var cell)) LastRead = cell.Place;
        return Remove(key);
    }
}
