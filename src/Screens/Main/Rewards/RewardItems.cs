using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.InventoryRewardItems;

/// <summary>
/// A card for each reward, followed by those that could not be claimed, with a lock:
/// <code>RewardItems rewards = new(); … rewards.Build(Place.BesideRight(728, 160)) … rewards.Setup(won, locked);</code>
/// </summary>
public sealed class RewardItems : WidgetPresenter<WidgetModel, WidgetPresenter>
{
    private const float OneAfterAnother = .12f;

    private readonly UIPool<RewardAmountItem> _poolItems = new();

    protected override bool FollowsData => false;

    public SceneObject Build(RectTransform place) =>
        new("rewards") { place, this, new Row { Spacing = 16 }, _poolItems.First(static () => new RewardAmountItem().BuildCard(Place.Size(210, 160))) };

    public void Setup(IReadOnlyItemArray? items, IReadOnlyItemArray? lockedItems)
    {
        Presenter.Setup(items, lockedItems);
        if (Object.ActiveInHierarchy) StartRepaintAsync();
    }

    protected override void Repaint(WidgetModel model) =>
        _poolItems.RebuildWithLockedItems(model.Items, model.LockedItems, (card, amount, isLocked, i) =>
        {
            card.Repaint(amount, isLocked);
            card.Appear(i * OneAfterAnother);
        });
}

public sealed class WidgetModel
{
    public IReadOnlyItemArray Items { get; set; } = new ItemArray();
    public IReadOnlyItemArray LockedItems { get; set; } = new ItemArray();
}

public sealed class WidgetPresenter : Presenter<WidgetModel>
{
    public void Setup(IReadOnlyItemArray? items, IReadOnlyItemArray? lockedItems) =>
        (Model.Items, Model.LockedItems) = (items ?? new ItemArray(), lockedItems ?? new ItemArray());

    public override Task UpdateModel() => Task.CompletedTask;
}
