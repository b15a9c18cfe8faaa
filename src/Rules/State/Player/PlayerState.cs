using Newtonsoft.Json;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Utilities;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>Gives numbers that nothing else of the player has.</summary>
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

/// <summary>Everything about a player that is not a car.</summary>
[Record]
public sealed partial class PlayerState : IEntityCounter, IEquatable<PlayerState>
{
    [JsonProperty] private long _lastEntityId;

    public string Name { get; set; } = GetRandomPlayerName();
    public string SelectedCarId { get; set; } = "";

    /// <summary>For a back end that counts commands: the last one that it has executed. The game's own counts events, and it stays 0.</summary>
    public long LastSequenceNumber { get; set; }

    public ItemInventory Inventory { get; set; } = new();
    public CampaignProgress CampaignProgress { get; set; } = new();

    /// <summary>A name may be here more than once.</summary>
    public List<string> GrantedUnlocks { get; set; } = [];

    public DateTime CurrentTime { get; set; }
    public DateTime LastUpdate { get; set; }
    public List<TicketStorage> TicketStorages { get; set; } = [];
    public bool InitialUpdateApplied { get; set; }
    public TestDriveSettingsState TestDriveSettings { get; set; } = new();

    /// <summary>Rewards and wear are drawn from it. Whoever makes a new player seeds it.</summary>
    public Rand Random { get; set; } = null!;

    public int EloRating { get; set; }
    public StakesState StakesState { get; set; } = new();
    public List<string> TutorialSteps { get; set; } = [];

    /// <summary>Bands of points whose completion was rewarded.</summary>
    public List<string> FinishedSubdivisions { get; set; } = [];

    public PlayerShopState ShopState { get; set; } = new();
    public MissionsState MissionsState { get; set; } = new();
    public string CountryCode { get; set; } = "";

    /// <summary>Of the game that last updated the state.</summary>
    public string? Version { get; set; }

    public List<IPlayerNotifyItem> Notifications { get; set; } = [];

    /// <summary>Digits only: a letter after the word would look like a slip.</summary>
    public static string GetRandomPlayerName() => $"Player{BitConverter.ToUInt32(Dice.Ids().ToByteArray()) % 1_000_000:D6}";

    public long GetNextId() => _lastEntityId++;

    /// <summary>Tells states apart, not their changes: it looks at six members only.</summary>
    public bool Equals(PlayerState? other) => other is not null && (ReferenceEquals(this, other) || Identity == other.Identity);

    public override bool Equals(object? obj) => Equals(obj as PlayerState);
    public override int GetHashCode() => Identity.GetHashCode();

    private (long, string, string, long, DateTime, DateTime) Identity =>
        (_lastEntityId, Name, SelectedCarId, LastSequenceNumber, CurrentTime, LastUpdate);
}
