namespace QVX.Content;

/// <summary>
/// Reads the files that designers write. A section is one record or a table of records; content/balance/README.md
/// describes both.
/// </summary>
public sealed class ContentReader(ContentErrors errors)
{
    private readonly List<Row> _rows = [];

    /// <summary>The type of the current section; null after an invalid heading, whose lines are skipped.</summary>
    private string? _type = "";

    /// <summary>The current record; null in a table.</summary>
    private Row? _record;

    /// <summary>The table's columns; null until its heading has been read.</summary>
    private string[]? _columns;

    /// <summary>Cells that all records of a table have, written above its heading.</summary>
    private readonly Dictionary<string, Cell> _common = [];

    public static List<Row> ReadFolder(string folder, ContentErrors errors)
    {
        var files = Directory.GetFiles(folder, "*.txt", SearchOption.AllDirectories);
        return [.. files.Order(StringComparer.Ordinal).SelectMany(file => new ContentReader(errors).Read(file, File.ReadLines(file)))];
    }

    public List<Row> Read(string file, IEnumerable<string> lines)
    {
        var number = 0;
        foreach (var line in lines) ReadLine(line.Trim(), new Place(file, ++number));
        return _rows;
    }

    private void ReadLine(string line, Place place)
    {
        if (line.Length == 0 || line == "#" || line.StartsWith("# ", StringComparison.Ordinal)) return;

        if (line[0] == '[') BeginSection(line, place);
        else if (_type is null) return;
        else if (_type.Length == 0) errors.Add(place, "This line is before the first [section]");
        else if (_columns is not null || _record is null && line.Contains('|')) ReadTableLine(line, place);
        else if (line.Split('=', 2) is [var key, var text]) Add(_record?.Cells ?? _common, key.Trim(), text.Trim(), place);
        else errors.Add(place, $"'{line}' does not have the form 'Key = text'");
    }

    private void BeginSection(string line, Place place)
    {
        (_type, _record, _columns) = (null, null, null);
        _common.Clear();

        if (line[^1] != ']' || line[1..^1].Split(' ', StringSplitOptions.RemoveEmptyEntries) is not { Length: 1 or 2 } words)
        {
            errors.Add(place, $"'{line}' does not have the form [Type] or [Type name]");
            return;
        }

        _type = words[0];
        if (words.Length == 2) _rows.Add(_record = new Row(_type, words[1], place));
    }

    private void ReadTableLine(string line, Place place)
    {
        var texts = line.Split('|', StringSplitOptions.TrimEntries);
        if (_columns is null)
        {
            _columns = texts;
            return;
        }
        if (texts.Length != _columns.Length)
        {
            errors.Add(place, $"The row has {texts.Length} cells, but the table has {_columns.Length} columns");
            return;
        }

        var row = new Row(_type!, texts[0], place);
        foreach (var (key, cell) in _common) row.Cells[key] = cell;
        for (var i = 1; i < texts.Length; i++)
            if (texts[i].Length > 0)
                Add(row.Cells, _columns[i], texts[i] == "\"\"" ? "" : texts[i], place);
        _rows.Add(row);
    }

    private void Add(Dictionary<string, Cell> cells, string key, string text, Place place)
    {
        try
        {
            foreach (var (expandedKey, expandedText) in Shorthand.Expand(key, text))
                if (!cells.TryAdd(expandedKey, new Cell(expandedText, place)))
                    errors.Add(place, $"{expandedKey} is defined twice");
        }
        catch (FormatException e)
        {
            errors.Add(place, e.Message);
        }
    }
}
