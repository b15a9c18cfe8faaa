using Newtonsoft.Json.Linq;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Uses the complete stored data of the changed objects as checksum. That is long, but shows where two copies differ.</summary>
public sealed class JsonChecksumCalculator : IChecksumCalculator
{
    public string CalculateCommandChecksum(Command command, PlayerContextState playerContext) => Serializer.SerializeToJson(
        command.GetDirtyStates(playerContext).ToDictionary(entry => entry.Id, entry => Serializer.SerializeToJson(entry.State)));

    public IEnumerable<ChecksumViolation> Check(string expected, string actual)
    {
        var (expectedStates, actualStates) = (Read(expected), Read(actual));
        foreach (var (id, state) in expectedStates)
        {
            if (!actualStates.TryGetValue(id, out var other)) yield return new ChecksumViolation(id, "key missing");
            else foreach (var violation in Compare(JObject.Parse(state), JObject.Parse(other))) yield return violation;
        }
        foreach (var id in actualStates.Keys.Where(id => !expectedStates.ContainsKey(id))) yield return new ChecksumViolation(id, "extra key");
    }

    private static Dictionary<string, string> Read(string checksum) => Serializer.DeserializeFromJson<Dictionary<string, string>>(checksum) ?? [];

    private static IEnumerable<ChecksumViolation> Compare(JToken expected, JToken actual)
    {
        foreach (var child in expected.Children())
        {
            if (actual.Children().FirstOrDefault(other => other.Path == child.Path) is not { } match)
            {
                yield return new ChecksumViolation(child.Path, "key missing");
            }
            else if (child.HasValues)
            {
                foreach (var violation in Compare(child, match)) yield return violation;
            }
            else if (child.ToString() != match.ToString())
            {
                yield return new ChecksumViolation(child.Path, $"differs expected={child}, actual={match}");
            }
        }
        foreach (var child in actual.Children())
            if (expected.Children().All(other => other.Path != child.Path))
                yield return new ChecksumViolation(child.Path, "extra key");
    }
}
