using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The amounts of a reward side by side: <c>RewardLine gain = new(); … gain.Build(place, Style.SmallAmount) … gain.Show(reward)</c></summary>
public sealed class RewardLine : UiComponent
{
    private readonly UIPool<UIPrice> _amounts = new();

    public SceneObject Build(RectTransform place, TextStyle role, float spacing = 28, Align align = Align.MiddleLeft) =>
        new("rewards") { place, this, new Row { Spacing = spacing, Align = align }, _amounts.First(() => new UIPrice().Build(Place.Size(), role)) };

    /// <summary>Shows the guaranteed part of a reward.</summary>
    public void Show(RewardBalance? reward) => Show(reward?.GetRewardDescription().GuaranteedRewards.Items ?? new ItemArray());

    public void Show(IEnumerable<ItemAmount> items) =>
        _amounts.Rebuild(items, static (amount, item, _) => amount.DisplayAmount(item.Item, item.Amount));
}
