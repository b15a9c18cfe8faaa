using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl.Rewards;

/// <summary>Describes what a player gets. A reward generator draws the items.</summary>
public abstract class RewardBalance : BaseBalance, ISpriteRefCollection
{
    public SpriteRef Icon { get; set; } = SpriteRef.None;
    public string? TitleId { get; set; }
    public string? DescriptionId { get; set; }

    public virtual IEnumerable<SpriteRef> GetRefs() => [Icon];

    /// <summary>Resolves the items of the reward's amounts after it has been read from a package.</summary>
    public virtual void Initialize(GameBalance balance) { }

    public virtual IEnumerable<RewardBalance> GetGuaranteedRewards() => [];
    public virtual IEnumerable<RewardBalance> GetPossibleRewards() => [];
    public virtual RewardItems? GetGuaranteedRewardItems() => null;
    public virtual RewardItems? GetPossibleRewardItems() => null;

    /// <summary>Describes everything that the reward grants or may grant, including nested rewards. Does not draw anything.</summary>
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
