using QVX.UI.InventoryRewardItems;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class SpecialRewardsPopupView : ScreenView<SpecialRewardsPopupModel>
{
    private const string RewardAnim = "Reward";

    private static readonly TextStyle Title = new(68, 850, 75, .005f, Capitals: true);
    private static readonly TextStyle AmountText = new(96, 850, 75);

    [Authored] public required Planimator Planimator { get; init; }
    [Authored] public required Button OverlayButton { get; init; }
    [Authored] public required Label TitleText { get; init; }
    [Authored] public required RewardAmountItem ItemInstance { get; init; }
    [Authored] public required Marks Steps { get; init; }
    [Authored] public required Button Take { get; init; }

    public void Init(SpecialRewardsPopupPresenter presenter)
    {
        OverlayButton.SetAction(presenter.OnClick);
        Take.SetAction(presenter.OnClick);
    }

    public override void Repaint(SpecialRewardsPopupModel model)
    {
        var title = "lbl_get_items";
        if (model.SpecialRewards is { } rewards)
        {
            title = rewards[model.Index].Title;
            ItemInstance.Repaint(rewards[model.Index].Reward, isLocked: false);
        }
        else if (model.IssuedInventoryItems is { } issued) ItemInstance.Repaint(issued[model.Index]);
        else if (model.ShopItemModel is { } offer) ItemInstance.Repaint(offer);
        TitleText.Localize(title);
        Steps.Object.SetActive(model.Count > 1);
        (Steps.Count, Steps.Lit) = (model.Count, model.Count - model.Index);
        GameLoop.Current.Part<Interface>().Select(Take);
        if (!Object.ActiveInHierarchy) return; // it plays when the popup is shown
        Planimator.Stop();
        Planimator.Play(RewardAnim);
    }

    [Address("Screens/SpecialRewardsPopup")]
    private static SceneObject Template()
    {
        Label title = new() { Role = Title, Align = Align.Center, Fit = TextFit.Shrink }, amount = new() { Role = AmountText, Align = Align.Center, Fit = TextFit.Shrink };
        Label kind = new() { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.Center };
        Image icon = new();
        RawImage car = new();
        Button overlay = new() { Role = Style.Bare }, take = new() { Role = Style.Primary };
        Marks steps = new() { MarkWidth = 44, Gap = 8 };
        RewardAmountItem item = new() { Amount = amount, Title = kind, Icon = icon, CarImage = car };
        var appears = Motion.State(RewardAnim, Motion.Reward("picture"), Motion.Fade("kind", .15f), Motion.Reward("amount", .18f));
        appears.AnimSounds = [new() { Audio = "reward" }];
        Planimator reward = new() { States = { appears } };
        SceneObject popup = new("SpecialRewards")
        {
            new SpecialRewardsPopup { Options = { OpenAsPopup = true, DontProceedBackButton = true } },
            new SpecialRewardsPopupView { Planimator = reward, OverlayButton = overlay, TitleText = title, ItemInstance = item, Steps = steps, Take = take },
        };
        popup.AddBlurredGround(.8f);
        foreach (var part in (SceneObject[])
        [
            new("light") { Place.OnScreen(160, -60, 1600, 1000), new Glow { Color = Style.Wait.WithAlpha(.26f) } },
            new("overlay") { Place.Fill(), overlay },
            new("title") { Place.OnScreen(160, 96, 1600, 84), title, new Localized() },
            new("reward")
            {
                Place.OnScreen(310, 176, 1300, 600), item, reward,
                new SceneObject("picture") { Place.At(0, 0, 1300, 472), new UiGroup(), new SceneObject("icon") { Place.At(490, 80, 320, 320), icon }, new SceneObject("car") { Place.At(160, 0, 980, 472), car } },
                new SceneObject("kind") { Place.At(0, 460, 1300, 32), new UiGroup(), kind },
                new SceneObject("amount") { Place.At(0, 492, 1300, 120), new UiGroup(), amount },
            },
            new("steps") { Place.OnScreen(860, 812, 200, 8), new Row { Align = Align.Center }, new SceneObject("marks") { steps } },
            new("take") { Place.OnScreen(780, 864, 360, 112), take, new Localized("lbl_take_btn") },
        ]) popup.Add(part);
        return Motion.Popup(popup);
    }
}
