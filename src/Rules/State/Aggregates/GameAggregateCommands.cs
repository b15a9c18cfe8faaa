using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Serialization;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Aggregate;

/// <summary>Chooses where the player's races run.</summary>
[Record]
[ClientCommand]
public sealed record SetRaceServerRegionCommand(string? RaceServerRegion) : IAggregateCommand<GameAggregate>;

/// <summary>Tells the player of a place in a division. The reward is shown by it, and paid by another command.</summary>
[Record]
public sealed record PlayerWonDivisionCommand(int SeasonNumber, string? SubdivisionCode, long LeaderboardPlace, ItemArray? Reward)
    : IAggregateCommand<GameAggregate>;

[Record]
[ClientCommand]
public sealed record NotificationReadCommand(string? NotificationId) : IAggregateCommand<GameAggregate>;

// The back end alone knows what to do with the following.

/// <summary>Makes the state of a player who has none yet.</summary>
[Record]
[ClientCommand] // only while the player has no state
public sealed record InitializeGameContextCommand(string? UserIpAddress) : IAggregateCommand<GameAggregate>
{
    // Envelopes are logged with their commands, and the address is the player's own business.
    public override string ToString() => nameof(InitializeGameContextCommand);
}

/// <summary>Notes the version of the game that the player uses.</summary>
[Record]
[ClientCommand]
public sealed record UpdateVersionCommand(string? Version) : IAggregateCommand<GameAggregate>;

[Record]
public sealed record FinishDivisionRaceCommand(string? CarObjectId, bool IsWinner) : IAggregateCommand<GameAggregate>;

/// <summary>Asks for a fresh look at the player's state at the publisher.</summary>
[Record]
[ClientCommand]
public sealed record RevalidateOrvaneStateCommand : IAggregateCommand<GameAggregate>;
