using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Aggregate.Events;

[Record]
public sealed class GameCommandExecutedEvent : IAggregateEvent<GameAggregate>
{
    public Command CommandExecuted { get; set; } = null!;

    /// <summary>Set by back ends for their own use.</summary>
    public string? AggregateAddress { get; set; }
}

[Record]
public sealed record RaceServerRegionSelectedEvent(string? SelectedRegion) : IAggregateEvent<GameAggregate>;

/// <param name="NotificationId">The id of the notification that the event creates; null if each copy should choose its own.</param>
[Record]
public sealed record PlayerWonDivisionEvent(
    int SeasonNumber, string? SubdivisionCode, long LeaderboardPlace, ItemArray? Reward, string? NotificationId = null)
    : IAggregateEvent<GameAggregate>;

[Record]
public sealed record NotificationReadEvent(string? NotificationId) : IAggregateEvent<GameAggregate>;

[Record]
public sealed record OrvaneStateUpdated(OrvanePlayerState OrvanePlayerState) : IAggregateEvent<GameAggregate>;

[Record]
public sealed record VersionUpdated(string? Version) : IAggregateEvent<GameAggregate>;

/// <summary>The subdivisions that the player has completed.</summary>
[Record]
public sealed record DivisionRaceFinished(List<string>? FinishedSubdivisions) : IAggregateEvent<GameAggregate>;

// The aggregate ignores the following events, but services wait for them.

[Record]
public sealed record GameContextInitialized(PlayerContextState? PlayerContextState, OrvanePlayerState? OrvanePlayerState)
    : IAggregateEvent<GameAggregate>;

[Record]
public sealed record KickedFromClubEvent : IAggregateEvent<GameAggregate>;

[Record]
public sealed record PurchaseCompletedEvent(bool Success, bool IsTest, string? PurchaseId, PurchaseProductCommand? PurchaseCommand)
    : IAggregateEvent<GameAggregate>;
