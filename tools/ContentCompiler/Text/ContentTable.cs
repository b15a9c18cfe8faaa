using System.Globalization;

namespace QVX.Content;

/// <summary>Writes numbers into the tables of content files and keeps their columns aligned.</summary>
internal sealed class ContentTable
{
    private readonly Dictionary<string, string[]> _files = [];

    /// <param name="row">The line of the record.</param>
    /// <param name="number">0 for an empty cell.</param>
    /// <param name="grain">The number is rounded to a multiple of this.</param>
    public void Set(Place row, string column, float number, decimal grain)
    {
        var rounded = Math.Round((decimal)number / grain) * grain;
        if (!_files.TryGetValue(row.File, out var lines)) _files.Add(row.File, lines = File.ReadAllLines(row.File));
        var (first, last) = (row.Line - 1, row.Line - 1);
        while (lines[first - 1].Contains('|')) first--;
        while (last + 1 < lines.Length && lines[last + 1].Contains('|')) last++;

        var cells = lines[first..(last + 1)].Select(line => line.Split('|', StringSplitOptions.TrimEntries)).ToArray();
        cells[row.Line - 1 - first][Array.IndexOf(cells[0], column)] = rounded == 0 ? "" : rounded.ToString("0.###", CultureInfo.InvariantCulture);
        var widths = cells[0].Select((_, i) => cells.Max(line => line[i].Length)).ToArray();
        for (var i = 0; i < cells.Length; i++) lines[first + i] = string.Join(" | ", cells[i].Zip(widths, (cell, width) => cell.PadRight(width))).TrimEnd();
    }

    public void Save()
    {
        foreach (var (file, lines) in _files) File.WriteAllLines(file, lines);
    }
}
