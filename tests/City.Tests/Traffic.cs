using System.Text;
using System.Text.RegularExpressions;
using QVX.BackEnd;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.UI;

namespace QVX.Evenings;

/// <summary>Counts what was asked of the back end, and the pages that were opened.</summary>
internal sealed partial class Traffic
{
    /// <summary>Before each line that tells how often something came.</summary>
    public const string Mark = "COUNT ";

    /// <summary>All that a player's game can ask for. Whatever is added is here by itself.</summary>
    public static IEnumerable<Type> Calls => Answerer.All.Keys
        .Concat(typeof(ClientCommands).Assembly.GetTypes().Where(static type => type.IsDefined(typeof(ClientCommandAttribute), inherit: false)));

    public static IEnumerable<Type> Pages => GameApp.Assemblies.SelectMany(static part => part.GetTypes())
        .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(BaseScreen)));

    public Dictionary<string, int> Counts { get; } = [];

    /// <returns>Their names, without those that have come.</returns>
    public string[] FindMissing(IEnumerable<Type> expected) => [.. expected.Where(type => !Counts.ContainsKey(GetName(type))).Select(static type => type.Name).Order(StringComparer.Ordinal)];

    public void Note(ReadOnlyMemory<byte> payload)
    {
        foreach (Match type in TypeName().Matches(Encoding.UTF8.GetString(payload.Span))) Add(type.Groups[1].Value, 1);
    }

    public void Note(BaseScreen page) => Add(GetName(page.GetType()), 1);

    /// <summary>From a line of an evening.</summary>
    public void Add(string line)
    {
        if (line[Mark.Length..].Split(' ', 2) is [var count, var name]) Add(name, int.Parse(count));
    }

    private static string GetName(Type type) => (type.IsGenericType ? type.GetGenericTypeDefinition() : type).FullName!;

    private void Add(string name, int count) => Counts[name] = Counts.GetValueOrDefault(name) + count;

    [GeneratedRegex("\\$type\"\\s*:\\s*\"([^\",\\[]+)")]
    private static partial Regex TypeName();
}
