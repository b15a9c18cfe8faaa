namespace Vantra;

/// <summary>
/// Keywords that select a shader's variant. The variant depends on the material's and the global keywords together; a shader
/// only compiles variants for keywords that it names.
/// </summary>
public struct KeywordSet
{
    private static readonly List<string> Names = [];

    internal ulong Bits;

    public readonly IEnumerable<string> Enabled
    {
        get
        {
            var bits = Bits;
            return Names.ToArray().Where((_, index) => (bits >> index & 1) != 0);
        }
    }

    public readonly bool Contains(string keyword) => (Bits & BitOf(keyword)) != 0;

    public void Set(string keyword, bool enabled)
    {
        if (enabled) Bits |= BitOf(keyword);
        else Bits &= ~BitOf(keyword);
    }

    internal static ulong BitOf(string keyword)
    {
        lock (Names)
        {
            var index = Names.IndexOf(keyword);
            if (index >= 0) return 1ul << index;
            if (Names.Count == 64) throw new InvalidOperationException($"The shader keyword {keyword} cannot be added: the limit of 64 is reached");
            Names.Add(keyword);
            return 1ul << (Names.Count - 1);
        }
    }
}
