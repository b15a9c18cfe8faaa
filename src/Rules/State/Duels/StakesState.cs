using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Data;

/// <summary>The stakes that the player and the opponent of a duel have agreed on.</summary>
[Record]
public sealed class StakesState
{
    public ItemArray CurrentBank { get; set; } = [];

    public void Initialize(GameBalance balance)
    {
        foreach (var amount in CurrentBank) amount.Initialize(balance);
    }
}
