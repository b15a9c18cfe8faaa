using QVX.SerializationData.Items;
using Server.Data.Orvane;
using Vantra;

namespace QVX.UI;

/// <summary>Rewards one at a time, a press each, from the last to the first.</summary>
public sealed class SpecialRewardsPopup : ScreenPresenter<SpecialRewardsPopup, SpecialRewardsPopupModel, SpecialRewardsPopupView, SpecialRewardsPopupPresenter>
{
    protected override bool FollowsData => false;

    public static void Open(SpecialRewardsModel[] specialRewards, Action? onClosed) =>
        Show(new() { SpecialRewards = specialRewards, Index = specialRewards.Length - 1 }, onClosed);

    public static void Open(ItemArray rewards, Action? onClosed) =>
        Open(rewards.Select(static amount => new SpecialRewardsModel("lbl_get_items", amount)).ToArray(), onClosed);

    public static void Open(IssuedInventory issuedInventory, Action? onClosed)
    {
        var items = issuedInventory.CombineItems();
        Show(new() { IssuedInventoryItems = items, Index = items.Count - 1 }, onClosed);
    }

    public static void Open(ShopItemModel shopItemModel, Action? onClosed) => Show(new() { ShopItemModel = shopItemModel }, onClosed);

    protected override Task AsyncActivate() => RepaintAsyncTask();

    private static void Show(SpecialRewardsPopupModel rewards, Action? onClosed)
    {
        // Nothing to show is nothing to press.
        if (rewards.Index < 0)
        {
            onClosed?.Invoke();
            return;
        }
        GetPresenter().Setup(rewards, onClosed);
        Open().Forget();
    }

    [Address("Screens/SpecialRewardsPopup")]
    private static SceneObject Template() => new SpecialRewardsPopup { Options = { OpenAsPopup = true, DontProceedBackButton = true } }.Build(new SpecialRewardsPopupView());
}

/// <param name="Title">A key.</param>
public sealed record SpecialRewardsModel(string Title, ItemAmount Reward);

/// <summary>One of the three sources is in use.</summary>
public sealed class SpecialRewardsPopupModel
{
    public SpecialRewardsModel[]? SpecialRewards { get; set; }
    public ShopItemModel? ShopItemModel { get; set; }
    public List<IInventoryIssuable>? IssuedInventoryItems { get; set; }

    /// <summary>The one on show.</summary>
    public int Index { get; set; }
    public int Count => SpecialRewards?.Length ?? IssuedInventoryItems?.Count ?? 1;
}

public sealed class SpecialRewardsPopupPresenter : Presenter<SpecialRewardsPopupModel>
{
    private Action? _onClosed;
    private bool _isOver;

    public void Setup(SpecialRewardsPopupModel rewards, Action? onClosed)
    {
        (Model.SpecialRewards, Model.ShopItemModel, Model.IssuedInventoryItems, Model.Index) = (rewards.SpecialRewards, rewards.ShopItemModel, rewards.IssuedInventoryItems, rewards.Index);
        (_onClosed, _isOver) = (onClosed, false);
    }

    public override Task UpdateModel() => Task.CompletedTask;

    /// <summary>While the popup is going, presses count no more.</summary>
    public void OnClick()
    {
        if (_isOver) return;
        if (Model.Index > 0)
        {
            Model.Index--;
            SpecialRewardsPopup.Screen.StartRepaintAsync();
            return;
        }
        _isOver = true;
        Close().Forget();
    }

    /// <summary>What follows may be this popup again, so it comes when this one has gone.</summary>
    private async Task Close()
    {
        await SpecialRewardsPopup.Close();
        _onClosed?.Invoke();
    }
}
