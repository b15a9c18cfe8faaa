namespace QVX.Cloud.Shared.Aggregates.Commands;

/// <summary>
/// Marks a command that a back end accepts from a player's client. All others are its own: with them a client could give
/// itself anything.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ClientCommandAttribute : Attribute;

public static class ClientCommands
{
    public static bool IsAccepted(IAggregateCommand command) => command.GetType().IsDefined(typeof(ClientCommandAttribute), inherit: false);
}
