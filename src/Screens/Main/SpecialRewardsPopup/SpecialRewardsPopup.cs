using QVX.SerializationData.Items;
using QVX.UI.InventoryRewardItems;
using Server.Data.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows rewards one at a time, a press each, from the last to the first.</summary>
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

    private static void Show(SpecialRewardsPopupModel rewards, Action? onClosed)
    {
        // Without rewards there is no popup.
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

/// <param name="Title">Localization key.</param>
public sealed record SpecialRewardsModel(string Title, ItemAmount Reward);

/// <summary>Exactly one of the three sources is set.</summary>
public sealed class SpecialRewardsPopupModel
{
    public SpecialRewardsModel[]? SpecialRewards { get; set; }
    public ShopItemModel? ShopItemModel { get; set; }
    public List<IInventoryIssuable>? IssuedInventoryItems { get; set; }

    /// <summary>The index of the reward that is shown.</summary>
    public int Index { get; set; }
    public int Count => SpecialRewards?.Length ?? IssuedInventoryItems?.Count ?? 1;
}

public sealed class SpecialRewardsPopupPresenter : Presenter<SpecialRewardsPopupModel>
{
    private Action? _onClosed;
    private bool _isOver;

    /// <summary>Whether the next reward is not painted yet. Two presses in one frame must not skip it.</summary>
    private bool _isTurning;

    public void Setup(SpecialRewardsPopupModel rewards, Action? onClosed)
    {
        (Model.SpecialRewards, Model.ShopItemModel, Model.IssuedInventoryItems, Model.Index) = (rewards.SpecialRewards, rewards.ShopItemModel, rewards.IssuedInventoryItems, rewards.Index);
        (_onClosed, _isOver, _isTurning) = (onClosed, false, false);
    }

    public override Task UpdateModel()
    {
        _isTurning = false;
        return Task.CompletedTask;
    }

    /// <summary>Shows the next reward, or closes the popup after the last one. Presses while it is closing are ignored.</summary>
    public void OnClick()
    {
        if (_isOver || _isTurning) return;
        if (Model.Index > 0)
        {
            Model.Index--;
            _isTurning = true;
            SpecialRewardsPopup.Screen.StartRepaintAsync();
            return;
        }
        _isOver = true;
        Close().Forget();
    }

    /// <summary>Calls the callback only once the popup has closed, because it may open the same popup again.</summary>
    private async Task Close()
    {
        await SpecialRewardsPopup.Close();
        _onClosed?.Invoke();
    }
}

public sealed class SpecialRewardsPopupView : ScreenView<SpecialRewardsPopupModel, SpecialRewardsPopupPresenter>
{
    private const string RewardAnim = "Reward";

    private static readonly TextStyle Title = new(68, 850, 75, .005f, Capitals: true);
    private static readonly TextStyle AmountText = new(96, 850, 75);

    private Planimator _planimator = null!;
    private readonly Button _overlayButton = new() { Role = Style.Bare, IsSkippedByKeys = true };
    private readonly Label _titleText = new() { Role = Title, Align = Align.Center, Fit = TextFit.Shrink };
    private RewardAmountItem _itemInstance = null!;
    private readonly Marks _steps = new() { MarkWidth = 44, Gap = 8 };
    private readonly Button _take = new() { Role = Style.Primary };

    protected override SceneObject Build()
    {
        Label amount = new() { Role = AmountText, Align = Align.Center, Fit = TextFit.Shrink };
        Label kind = new() { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.Center };
        Image icon = new();
        RawImage car = new();
        CroppedPicture large = new();
        _itemInstance = new() { Amount = amount, Title = kind, Icon = icon, CarImage = car, LargePicture = large };
        var appears = Motion.State(RewardAnim, Motion.Reward("picture"), Motion.Fade("kind", .15f), Motion.Reward("amount", .18f));
        appears.AnimSounds = [new() { Audio = "reward" }];
        _planimator = new() { States = { appears } };
        SceneObject popup = new("SpecialRewards") { this };
        popup.AddBlurredBackground(.8f);
        foreach (var part in (SceneObject[])
        [
            new("light") { Place.OnScreen(160, -60, 1600, 1000), new Glow { Color = Style.Wait.WithAlpha(.26f) } },
            new("overlay") { Place.Fill(), _overlayButton.AddClick(Presenter.OnClick) },
            new("title") { Place.OnScreen(160, 96, 1600, 84), _titleText, new Localized() },
            new("reward")
            {
                Place.OnScreen(310, 176, 1300, 600), _itemInstance, _planimator,
                new SceneObject("picture")
                {
                    Place.At(0, 0, 1300, 472), new UiGroup(), new SceneObject("icon") { Place.At(490, 80, 320, 320), icon },
                    new SceneObject("car") { Place.At(160, 0, 980, 472), car },
                    new SceneObject("large") { Place.At(320, -12, 660, 495), large },
                },
                new SceneObject("kind") { Place.At(0, 460, 1300, 32), new UiGroup(), kind },
                new SceneObject("amount") { Place.At(0, 492, 1300, 120), new UiGroup(), amount },
            },
            new("steps") { Place.OnScreen(860, 812, 200, 8), new Row { Align = Align.Center }, new SceneObject("marks") { _steps } },
            new("take") { Place.OnScreen(780, 864, 360, 112), _take.AddClick(Presenter.OnClick), new Localized("lbl_take_btn") },
        ]) popup.Add(part);
        return Motion.Popup(popup);
    }

    public override void Repaint(SpecialRewardsPopupModel model)
    {
        var title = "lbl_get_items";
        if (model.SpecialRewards is { } rewards)
        {
            title = rewards[model.Index].Title;
            _itemInstance.Repaint(rewards[model.Index].Reward, isLocked: false);
        }
        else if (model.IssuedInventoryItems is { } issued) _itemInstance.Repaint(issued[model.Index]);
        else if (model.ShopItemModel is { } offer) _itemInstance.Repaint(offer);
        _titleText.Localize(title);
        _steps.Object.SetActive(model.Count > 1);
        (_steps.Count, _steps.Lit) = (model.Count, model.Count - model.Index);
        UserInterface.Current.Select(_take);
        if (!Object.ActiveInHierarchy) return; // it plays when the popup is shown
        _planimator.Stop();
        _planimator.Play(RewardAnim);
    }
}
