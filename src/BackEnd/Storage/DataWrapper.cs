using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;

namespace Q2X.Server.Embedded;

/// <summary>What a player's file holds. Files of the first format have the objects only.</summary>
[Record(StoredRecord.Module)]
public sealed class DataWrapper(List<StateObject?> objects) : IStoredFile
{
    /// <summary>The cars, then the player.</summary>
    public List<StateObject?> Objects { get; } = objects;

    public int? Format { get; set; }

    /// <summary>The number of the player's last event.</summary>
    public long Version { get; set; }

    public DateTime SavedAt { get; set; }
    public List<string>? CarsIds { get; set; }
    public OrvaneAccount? OrvaneAccount { get; set; }
    public OrvanePlayerState? OrvanePlayerState { get; set; }
    public string? SelectedRaceServerRegion { get; set; }
    public PlayerRecord? Record { get; set; }

    public PlayerStateObject? Player => Objects?.OfType<PlayerStateObject>().FirstOrDefault();

    public List<CarStateObject> Cars => [.. Objects.OfType<CarStateObject>()];

    /// <summary>Whether the file belongs to the named player. Cars without a player are invalid: the next save would lose them.</summary>
    public bool IsValid(string name) => Objects is not null && (Player is { } player ? player.Id == name : Cars is []);
}
