namespace QVX.Cloud.Shared.Aggregates.Commands;

/// <summary>
/// Marks a command that the back end accepts from a client. All others are reserved for the
/// back end, because a client could use them to give itself anything.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ClientCommandAttribute : Attribute;

public static class ClientCommands
{
    public static bool IsAccepted(IAggregateCommand command) => command.GetType().IsDefined(typeof(ClientCommandAttribute), inherit: false);
}
