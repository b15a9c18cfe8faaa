using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Serialization;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Aggregate;

/// <summary>Selects the region in which the player's races run.</summary>
[Record]
[ClientCommand]
public sealed record SetRaceServerRegionCommand(string? RaceServerRegion) : IAggregateCommand<GameAggregate>;

/// <summary>Notifies the player of a place in a division. The reward is only shown; another command pays it.</summary>
[Record]
public sealed record PlayerWonDivisionCommand(int SeasonNumber, string? SubdivisionCode, long LeaderboardPlace, ItemArray? Reward)
    : IAggregateCommand<GameAggregate>;

[Record]
[ClientCommand]
public sealed record NotificationReadCommand(string? NotificationId) : IAggregateCommand<GameAggregate>;

// Only the back end can execute the following commands.

/// <summary>Creates the state of a player who has none yet.</summary>
[Record]
[ClientCommand] // only while the player has no state
public sealed record InitializeGameContextCommand(string? UserIpAddress) : IAggregateCommand<GameAggregate>
{
    // Envelopes are logged with their commands, and the player's address is private.
    public override string ToString() => nameof(InitializeGameContextCommand);
}

/// <summary>Stores the version of the game that the player uses.</summary>
[Record]
[ClientCommand]
public sealed record UpdateVersionCommand(string? Version) : IAggregateCommand<GameAggregate>;

[Record]
public sealed record FinishDivisionRaceCommand(string? CarObjectId, bool IsWinner) : IAggregateCommand<GameAggregate>;

/// <summary>Requests an update of the player's state from the publisher.</summary>
[Record]
[ClientCommand]
public sealed record RevalidateOrvaneStateCommand : IAggregateCommand<GameAggregate>;
