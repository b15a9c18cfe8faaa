using System.Text;
using System.Text.RegularExpressions;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.UI;
using Server.Remote.Calls.RaceValidation;

namespace QVX.Simulation;

/// <summary>Counts the calls to the back end and the pages that were opened, to show what the simulation covers.</summary>
internal sealed partial class Coverage
{
    /// <summary>Begins each line of output that contains a count.</summary>
    public const string Mark = "COUNT ";

    /// <summary>All calls and commands that a client can send. New ones are included automatically.</summary>
    public static IEnumerable<Type> Calls => CallInvoker.All.Keys
        .Concat(typeof(ClientCommands).Assembly.GetTypes().Where(static type => type.IsDefined(typeof(ClientCommandAttribute), inherit: false)));

    /// <summary>All pages that a player with screens can open.</summary>
    public static IEnumerable<Type> Pages => GameApp.Assemblies.SelectMany(static part => part.GetTypes())
        .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(BaseScreen)) && type.Namespace != "QVX.Tools" && !OutOfReach.Contains(type.Name));

    private static readonly string[] OutOfReach =
    [
        "BundleDownloadPopup", // nothing is left to download
        "ComingSoonScreen", // for cups, which are locked
        "PvpLeaderboardScreen", // duels show a leaderboard of their own
        "MinVersionScreen", // for a player who has used a later version elsewhere
        "RateUsPopup", // no store is configured
        "RewardNftInfoScreen", // no reward is reserved for registered cars
        "TextEntryPopup", // each page has a field of its own
        "TutorialDialog", // lessons use another popup
        "WhichPlayerPopup", // for several players on a device that has forgotten who played last
    ];

    public Dictionary<string, int> Counts { get; } = [];

    /// <returns>The names of those that have not occurred.</returns>
    public string[] FindMissing(IEnumerable<Type> expected) => [.. expected.Where(type => !Counts.ContainsKey(GetName(type))).Select(static type => type.Name).Order(StringComparer.Ordinal)];

    public void Record(ReadOnlyMemory<byte> payload)
    {
        foreach (Match type in TypeName().Matches(Encoding.UTF8.GetString(payload.Span))) Add(type.Groups[1].Value, 1);
    }

    public void Record(BaseScreen page) => Add(GetName(page.GetType()), 1);

    /// <summary>
    /// Describes a call that was refused; null for one that succeeded. Lost races, calls that make the client sign in again, and
    /// payments for a job that has just ended are no refusals.
    /// </summary>
    public static string? FindRefusal(ReadOnlyMemory<byte> payload, FunctionAnswer answer)
    {
        var text = Encoding.UTF8.GetString(answer.Payload);
        if (answer.FunctionError != FunctionAnswer.Refused && !Failure().IsMatch(text) || text.Contains($"\"{FunctionAnswer.SignedOut}\"") || text.Contains("No job is running on the car.")) return null;
        var names = TypeName().Matches(Encoding.UTF8.GetString(payload.Span)).Select(static type => type.Groups[1].Value.Split('.')[^1]).ToArray();
        return names.Contains(nameof(ValidateRaceCall)) ? null : $"{string.Join(" with ", names)}: {text}";
    }

    /// <summary>Adds a line of a worker's output.</summary>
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
