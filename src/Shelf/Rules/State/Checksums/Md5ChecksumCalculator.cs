using System.Security.Cryptography;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Stores a 16-byte hash for each changed object. Short, but only shows which objects differ.</summary>
public sealed class Md5ChecksumCalculator : IChecksumCalculator
{
    public string CalculateCommandChecksum(Command command, PlayerContextState playerContext) => Convert.ToBase64String(
        Serializer.SerializeToBson(command.GetDirtyStates(playerContext)
            .ToDictionary(entry => entry.Id, entry => MD5.HashData(Serializer.SerializeToBson(entry.State)))));

    public IEnumerable<ChecksumViolation> Check(string expected, string actual)
    {
        var (expectedStates, actualStates) = (Read(expected), Read(actual));
        return
        [
            .. expectedStates.Keys.Except(actualStates.Keys).Select(id => new ChecksumViolation(id, "Expected, but not actually changed")),
            .. actualStates.Keys.Except(expectedStates.Keys).Select(id => new ChecksumViolation(id, "Actually changed, but not expected")),
            .. expectedStates
                .Where(entry => actualStates.TryGetValue(entry.Key, out var other) && !entry.Value.AsSpan().SequenceEqual(other))
                .Select(entry => new ChecksumViolation(entry.Key, "State different")),
        ];
    }

    private static Dictionary<string, byte[]> Read(string checksum)
    {
        try
        {
            return Serializer.DeserializeFromBson<Dictionary<string, byte[]>>(Convert.FromBase64String(checksum)) ?? [];
        }
        catch (Exception e)
        {
            throw new FormatException("Unable to parse command checksum: probably computed by another calculator", e);
        }
    }
}
