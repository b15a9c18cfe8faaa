using System.Globalization;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;

namespace QVX.Tests.State;

/// <summary>
/// Lists everything that is stored of a player as readable lines, such as <c>"soft 100"</c> or <c>"Durability.DurabilityPercentage
/// 0.9"</c>. This shows what a command changes, and that it changes nothing else. Times are relative to the start of the test.
/// </summary>
internal static partial class StateChanges
{
    public static string[] Describe(StateSnapshot snapshot) => [.. Lines(JObject.Parse(Serializer.SerializeToJson(snapshot)), "")];

    /// <summary>Returns the lines that are new, and those that were removed without a replacement, as <c>"- line"</c>.</summary>
    public static string[] Between(string[] before, string[] after)
    {
        var added = after.Except(before).ToArray();
        var changed = added.Select(Subject).ToHashSet();
        return [.. before.Except(after).Where(line => !changed.Contains(Subject(line))).Select(line => "- " + line), .. added];
    }

    private static string Subject(string line) => line[..line.LastIndexOf(' ')];

    private static IEnumerable<string> Lines(JToken token, string path) => token switch
    {
        // A shared object is written out at its first occurrence.
        JObject { Count: 1 } reference when reference.ContainsKey("$ref") => [],
        JObject amount when amount.ContainsKey("_itemName") => [Line(path, $"{amount["_itemName"]} {amount["Amount"]}")],
        JObject random when random.ContainsKey("_sequence") => [Line(path, random["_state"]!.ToString())],
        JObject record => record.Properties()
            .Where(member => member.Name is not ("$id" or "$type" or "_installingCustomization")) // the last one repeats the look
            .SelectMany(member => Lines(member.Value, $"{path}.{member.Name}")),
        JArray list => list.SelectMany((item, i) => Lines(item, $"{path}[{i}]")),
        JValue { Value: long ticks } when ticks > PlayedGame.Start.Ticks / 2 => [Line(path, new TimeSpan(ticks - TestGame.Start.Ticks).ToString())],
        JValue { Value: null } => [Line(path, "none")],
        _ => [Line(path, ((JValue)token).ToString(CultureInfo.InvariantCulture))],
    };

    private static string Line(string path, string value) => $"{Noise().Replace(Prefixes().Replace(path, ""), ".").TrimStart('.')} {value}".TrimStart();

    [GeneratedRegex(@"^\.PlayerContext\.(Player\.State\.(Inventory\._inventoryItems\[\d+\])?|Player(?=\.)|Cars\[0\](\.State)?)")]
    private static partial Regex Prefixes();

    [GeneratedRegex(@"(\.?State)?\._?")]
    private static partial Regex Noise();
}
