using QVX.Cloud.Shared.Data;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Describes what a command changed, so that two copies of a state can be compared. Both must use the same kind.</summary>
public interface IChecksumCalculator
{
    string CalculateCommandChecksum(Command command, PlayerContextState playerContext);

    /// <returns>Nothing when both are of the same state.</returns>
    IEnumerable<ChecksumViolation> Check(string expected, string actual);
}

/// <param name="Id">A game object's id, or a place inside it.</param>
public sealed record ChecksumViolation(string Id, string Message)
{
    public override string ToString() => $"{Id}:{Message}";
}

public static class ChecksumExtensions
{
    public static string ToPrettyString(this IEnumerable<ChecksumViolation> violations) => $"[{string.Join(';', violations)}]";

    /// <summary>The changed objects' states, each once, in the order in which they were first changed.</summary>
    public static IEnumerable<(string Id, object State)> GetDirtyStates(this Command command, PlayerContextState playerContext)
    {
        foreach (var id in command.DirtyObjects.Distinct())
        {
            if (playerContext.GetObjectById(id) is { } changed) yield return (id, changed.StateRecord);
            else Log.Debug($"Command dirty object with id {id} not found in player context");
        }
    }
}
