using System.Text;
using System.Text.RegularExpressions;

namespace QVX.Evenings;

/// <summary>Counts what was asked of the back end.</summary>
internal sealed partial class Traffic
{
    public Dictionary<string, int> Counts { get; } = [];

    public void Note(ReadOnlyMemory<byte> payload)
    {
        foreach (Match type in TypeName().Matches(Encoding.UTF8.GetString(payload.Span)))
            Counts[type.Groups[1].Value] = Counts.GetValueOrDefault(type.Groups[1].Value) + 1;
    }

    [GeneratedRegex("\\$type\"\\s*:\\s*\"([^\",]+)")]
    private static partial Regex TypeName();
}
