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

/// <summary>Something to show to the player once.</summary>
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

    /// <summary>Names the board of the level and the car class; older ones the level alone.</summary>
    public string? SubdivisionCode { get; set; }
    public long LeaderboardPlace { get; set; }

    /// <summary>To be shown; it was paid in another way.</summary>
    public ItemArray Reward { get; set; } = [];

    public PlayerNotifyItemType Type => PlayerNotifyItemType.DivisionsSeasonEnd;

    public void InitializeBalance(GameBalance balance)
    {
        foreach (var amount in Reward) amount.Initialize(balance);
    }
}

/// <summary>What is remembered of another player.</summary>
[Record]
public sealed class PlayerCacheableData
{
    public string? Id { get; set; }
    public string? Name { get; set; }
}
