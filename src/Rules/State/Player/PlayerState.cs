using Newtonsoft.Json;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Utilities;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>Generates ids that are unique within a player's state.</summary>
public interface IEntityCounter
{
    long GetNextId();
}

public sealed class PlayerStateObject(string id, string ownerId, int updateNumber, PlayerState state, Version version)
    : StateObject(id, ownerId, updateNumber, state, version)
{
    public const string TypeName = "player";

    public override string Type => TypeName;

    public PlayerState State => (PlayerState)StateRecord;
}

/// <summary>The player's state, except for the cars.</summary>
[Record]
public sealed partial class PlayerState : IEntityCounter, IEquatable<PlayerState>
{
    [JsonProperty] private long _lastEntityId;

    public string Name { get; set; } = GetRandomPlayerName();
    public string SelectedCarId { get; set; } = "";

    /// <summary>
    /// The last executed command, for back ends that number commands. The game's
    /// own back end numbers events instead, and this stays 0.
    /// </summary>
    public long LastSequenceNumber { get; set; }

    public ItemInventory Inventory { get; set; } = new();
    public CampaignProgress CampaignProgress { get; set; } = new();

    /// <summary>May contain a name more than once.</summary>
    public List<string> GrantedUnlocks { get; set; } = [];

    public DateTime CurrentTime { get; set; }
    public DateTime LastUpdate { get; set; }
    public List<TicketStorage> TicketStorages { get; set; } = [];
    public bool InitialUpdateApplied { get; set; }
    public TestDriveSettingsState TestDriveSettings { get; set; } = new();

    /// <summary>The generator for rewards and wear. It must be set when a new player is created.</summary>
    public Rand Random { get; set; } = null!;

    public int EloRating { get; set; }
    public StakesState StakesState { get; set; } = new();
    public List<string> TutorialSteps { get; set; } = [];

    /// <summary>The subdivisions for whose completion the player was rewarded.</summary>
    public List<string> FinishedSubdivisions { get; set; } = [];

    public PlayerShopState ShopState { get; set; } = new();
    public MissionsState MissionsState { get; set; } = new();
    public string CountryCode { get; set; } = "";

    /// <summary>The version of the game that last updated the state.</summary>
    public string? Version { get; set; }

    public List<IPlayerNotifyItem> Notifications { get; set; } = [];

    /// <summary>Returns a random name with digits only, because a letter after the word would look like a typo.</summary>
    public static string GetRandomPlayerName() => $"Player{BitConverter.ToUInt32(RandomSource.CreateGuid().ToByteArray()) % 1_000_000:D6}";

    public long GetNextId() => _lastEntityId++;

    /// <summary>Distinguishes states, but does not detect all changes: only six members are compared.</summary>
    public bool Equals(PlayerState? other) => other is not null && (ReferenceEquals(this, other) || Identity == other.Identity);

    public override bool Equals(object? obj) => Equals(obj as PlayerState);
    public override int GetHashCode() => Identity.GetHashCode();

    private (long, string, string, long, DateTime, DateTime) Identity =>
        (_lastEntityId, Name, SelectedCarId, LastSequenceNumber, CurrentTime, LastUpdate);
}
