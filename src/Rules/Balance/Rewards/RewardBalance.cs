using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl.Rewards;

/// <summary>What a player gets for something. The reward only describes; a generator draws the items.</summary>
public abstract class RewardBalance : BaseBalance, ISpriteRefCollection
{
    public SpriteRef Icon { get; set; } = SpriteRef.None;
    public string? TitleId { get; set; }
    public string? DescriptionId { get; set; }

    public virtual IEnumerable<SpriteRef> GetRefs() => [Icon];

    /// <summary>Binds the reward's amounts to their items, after it was read from a package.</summary>
    public virtual void Initialize(GameBalance balance) { }

    public virtual IEnumerable<RewardBalance> GetGuaranteedRewards() => [];
    public virtual IEnumerable<RewardBalance> GetPossibleRewards() => [];
    public virtual RewardItems? GetGuaranteedRewardItems() => null;
    public virtual RewardItems? GetPossibleRewardItems() => null;

    /// <summary>Everything that the reward gives and may give, nested rewards included. Draws nothing.</summary>
    public RewardDescription GetRewardDescription()
    {
        var description = new RewardDescription();
        foreach (var reward in GetGuaranteedRewards()) description.MergeGuaranteed(reward.GetRewardDescription());
        foreach (var reward in GetPossibleRewards()) description.MergePossible(reward.GetRewardDescription());
        if (GetGuaranteedRewardItems() is { } guaranteed) description.GuaranteedRewards.Merge(guaranteed);
        if (GetPossibleRewardItems() is { } possible) description.PossibleRewards.Add(possible);
        return description;
    }
}
