using QVX.Cloud.Shared.Data;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>
/// Calculates checksums of what a command has changed, to compare two copies of
/// a state. Both copies must use the same implementation.
/// </summary>
public interface IChecksumCalculator
{
    string CalculateCommandChecksum(Command command, PlayerContextState playerContext);

    /// <returns>Empty if both checksums belong to the same state.</returns>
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

    /// <summary>Returns the states of all changed objects, each once, in the order in which they were first changed.</summary>
    public static IEnumerable<(string Id, object State)> GetDirtyStates(this Command command, PlayerContextState playerContext)
    {
        foreach (var id in command.DirtyObjects.Distinct())
        {
            if (playerContext.GetObjectById(id) is { } changed) yield return (id, changed.StateRecord);
            else Log.Debug($"Command dirty object with id {id} not found in player context");
        }
    }
}
