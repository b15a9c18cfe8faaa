using System.Globalization;

namespace QVX.Content;

/// <summary>A record as it is written: its type, its name, and a text for each key.</summary>
public sealed class Row(string type, string name, Place place)
{
    public string Type => type;
    public string Name => name;
    public Place Place => place;

    public Dictionary<string, Cell> Cells { get; } = [];

    /// <summary>The text of a key; null when it is absent.</summary>
    public string? this[string key]
    {
        get => Cells.TryGetValue(key, out var cell) ? cell.Text : null;
        init => Cells[key] = new Cell(value!, place);
    }

    /// <summary>Returns a number for a generator; 0 and an error if the text is not a number.</summary>
    public double Number(string key, ContentErrors errors)
    {
        if (double.TryParse(this[key], NumberStyles.Float, CultureInfo.InvariantCulture, out var number)) return number;
        errors.Add(place, $"{name}, {key}", this[key] is { } text ? $"'{text}' is not a number" : "is missing");
        return 0;
    }

    /// <summary>Copies a cell from the row that a generator is working on, so that errors in it refer to the original line.</summary>
    public Row With(string key, Row source, string sourceKey)
    {
        if (source.Cells.TryGetValue(sourceKey, out var cell)) Cells[key] = cell;
        return this;
    }
}

public readonly record struct Cell(string Text, Place Place);
