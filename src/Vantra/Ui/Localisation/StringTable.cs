namespace Vantra.Ui;

/// <summary>The texts of one language by key.</summary>
public sealed class StringTable
{
    private readonly Dictionary<string, string> _texts = new(StringComparer.Ordinal);

    public IReadOnlyCollection<string> Keys => _texts.Keys;

    /// <summary>Reads a language's folder, with a file for each area of the game. Each key must be unique in the folder.</summary>
    public static StringTable Read(string folder)
    {
        var table = new StringTable();
        foreach (var file in Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal)) table.Add(file, File.ReadLines(file));
        return table;
    }

    /// <summary>
    /// Reads lines of <c>key = text</c>. A <c>\n</c> in a text begins a new line, a <c>#</c> at the start of a line a comment.
    /// Other lines are logged and skipped.
    /// </summary>
    /// <param name="source">Named in log messages.</param>
    private void Add(string source, IEnumerable<string> lines)
    {
        var number = 0;
        foreach (var line in lines)
        {
            number++;
            if (string.IsNullOrWhiteSpace(line) || line.StartsWith('#')) continue;
            var equals = line.IndexOf('=');
            if (equals <= 0) Log.Error($"{source}, line {number}: \"{line}\" does not have the form \"key = text\".");
            else if (!_texts.TryAdd(line[..equals].Trim(), line[(equals + 1)..].Trim().Replace("\\n", "\n")))
                Log.Error($"{source}, line {number}: the key {line[..equals].Trim()} is defined twice.");
        }
    }

    public string? Find(string key) => _texts.GetValueOrDefault(key);
}
