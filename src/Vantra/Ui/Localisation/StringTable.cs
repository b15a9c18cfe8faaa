namespace Vantra.Ui;

/// <summary>The texts of one language by key.</summary>
public sealed class StringTable
{
    private readonly Dictionary<string, string> _texts = new(StringComparer.Ordinal);

    public IReadOnlyCollection<string> Keys => _texts.Keys;

    /// <summary>
    /// Reads lines of <c>key = text</c>. A <c>\n</c> in a text begins a new line, a <c>#</c> at the start of a line a
    /// comment. Lines that are neither are reported and skipped.
    /// </summary>
    /// <param name="source">Named in reports.</param>
    public static StringTable Parse(string source, IEnumerable<string> lines)
    {
        var table = new StringTable();
        var number = 0;
        foreach (var line in lines)
        {
            number++;
            if (string.IsNullOrWhiteSpace(line) || line.StartsWith('#')) continue;
            var equals = line.IndexOf('=');
            if (equals <= 0) EngineLog.Error($"{source}, line {number}: \"{line}\" is no \"key = text\".");
            else if (!table._texts.TryAdd(line[..equals].Trim(), line[(equals + 1)..].Trim().Replace("\\n", "\n")))
                EngineLog.Error($"{source}, line {number}: {line[..equals].Trim()} is there twice.");
        }
        return table;
    }

    public string? Find(string key) => _texts.GetValueOrDefault(key);
}
