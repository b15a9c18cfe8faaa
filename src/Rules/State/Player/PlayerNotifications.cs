using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Data;

[Record]
public enum PlayerNotifyItemType
{
    Unknown = 0,
    DivisionsSeasonEnd = 1,
}

/// <summary>A notification that is shown to the player once.</summary>
public interface IPlayerNotifyItem
{
    string NotificationId { get; set; }
    bool IsRead { get; set; }
    PlayerNotifyItemType Type { get; }
}

/// <summary>A place in a division at the end of its season.</summary>
[Record]
public sealed class PlayerRewardNotify : IPlayerNotifyItem
{
    public string NotificationId { get; set; } = "";
    public bool IsRead { get; set; }
    public int SeasonNumber { get; set; }

    /// <summary>
    /// The name of the leaderboard of the subdivision and the car class. Older notifications contain only that of the subdivision.
    /// </summary>
    public string? SubdivisionCode { get; set; }
    public long LeaderboardPlace { get; set; }

    /// <summary>For display only, because it was paid separately.</summary>
    public ItemArray Reward { get; set; } = [];

    public PlayerNotifyItemType Type => PlayerNotifyItemType.DivisionsSeasonEnd;

    public void InitializeBalance(GameBalance balance)
    {
        foreach (var amount in Reward) amount.Initialize(balance);
    }
}

/// <summary>Cached data of another player.</summary>
[Record]
public sealed class PlayerCacheableData
{
    public string? Id { get; set; }
    public string? Name { get; set; }
}
