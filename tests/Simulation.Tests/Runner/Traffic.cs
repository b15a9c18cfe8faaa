using System.Text;
using System.Text.RegularExpressions;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.UI;
using Server.Remote.Calls.RaceValidation;

namespace QVX.Simulation;

/// <summary>Counts what was asked of the back end, and the pages that were opened.</summary>
internal sealed partial class Traffic
{
    /// <summary>Before each line that tells how often something came.</summary>
    public const string Mark = "COUNT ";

    /// <summary>All that a player's game can ask for. Whatever is added is here by itself.</summary>
    public static IEnumerable<Type> Calls => Answerer.All.Keys
        .Concat(typeof(ClientCommands).Assembly.GetTypes().Where(static type => type.IsDefined(typeof(ClientCommandAttribute), inherit: false)));

    /// <summary>All that whoever has screens can come to.</summary>
    public static IEnumerable<Type> Pages => GameApp.Assemblies.SelectMany(static part => part.GetTypes())
        .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(BaseScreen)) && type.Namespace != "QVX.Tools" && !OutOfReach.Contains(type.Name));

    private static readonly string[] OutOfReach =
    [
        "BundleDownloadPopup", // nothing is left to download
        "ComingSoonScreen", // for cups, which are locked
        "PvpLeaderboardScreen", // duels have a board beside their table
        "MinVersionScreen", // for a player who has used a later version elsewhere
        "RateUsPopup", // no store is named where he could do it
        "RewardNftInfoScreen", // no prize is kept for registered cars
        "TextEntryPopup", // each page has a field of its own
        "TutorialDialog", // lessons speak in another popup
        "WhichPlayerPopup", // for a household whose machine has forgotten who played last
    ];

    public Dictionary<string, int> Counts { get; } = [];

    /// <returns>Their names, without those that have come.</returns>
    public string[] FindMissing(IEnumerable<Type> expected) => [.. expected.Where(type => !Counts.ContainsKey(GetName(type))).Select(static type => type.Name).Order(StringComparer.Ordinal)];

    public void Note(ReadOnlyMemory<byte> payload)
    {
        foreach (Match type in TypeName().Matches(Encoding.UTF8.GetString(payload.Span))) Add(type.Groups[1].Value, 1);
    }

    public void Note(BaseScreen page) => Add(GetName(page.GetType()), 1);

    /// <summary>Null for a call that was done. A race that is lost is no refusal; who must sign in anew does so by himself; and who pays for a job that has just ended sees that it has.</summary>
    public static string? FindRefusal(ReadOnlyMemory<byte> payload, FunctionAnswer answer)
    {
        var text = Encoding.UTF8.GetString(answer.Payload);
        if (answer.FunctionError != FunctionAnswer.Refused && !Failure().IsMatch(text) || text.Contains($"\"{FunctionAnswer.SignedOut}\"") || text.Contains("Nothing is being done to the car.")) return null;
        var names = TypeName().Matches(Encoding.UTF8.GetString(payload.Span)).Select(static type => type.Groups[1].Value.Split('.')[^1]).ToArray();
        return names.Contains(nameof(ValidateRaceCall)) ? null : $"{string.Join(" with ", names)}: {text}";
    }

    /// <summary>From a line of an evening.</summary>
    public void Add(string line)
    {
        if (line[Mark.Length..].Split(' ', 2) is [var count, var name]) Add(name, int.Parse(count));
    }

    private static string GetName(Type type) => (type.IsGenericType ? type.GetGenericTypeDefinition() : type).FullName!;

    private void Add(string name, int count) => Counts[name] = Counts.GetValueOrDefault(name) + count;

    [GeneratedRegex("\\$type\"\\s*:\\s*\"([^\",\\[]+)")]
    private static partial Regex TypeName();

    [GeneratedRegex("Success\"\\s*:\\s*false")]
    private static partial Regex Failure();
}
