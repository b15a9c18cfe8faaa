using Balance.Assets;
using QVX.UI.InventoryRewardItems;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class RaceResultScreenView : ScreenView<RaceResultScreenModel>
{
    private const float FirstRow = 336, RowStep = 160;

    private static readonly Shadow WinnersGlow = new(Style.Go.WithAlpha(.45f), 48);

    private Way _mainWay;

    private enum Way { Next, Restart, Repair }

    [Authored] public required Label Caption { get; init; }
    [Authored] public required Label Outcome { get; init; }
    [Authored] public required ParticipantResultView[] PlaceViews { get; init; }
    [Authored] public required Label RivalWords { get; init; }
    [Authored] public required SceneObject FalseStart { get; init; }
    [Authored] public required SceneObject Worn { get; init; }
    [Authored] public required Label WornTitle { get; init; }
    [Authored] public required SceneObject RewardsCaption { get; init; }
    [Authored] public required RewardItems RewardItems { get; init; }
    [Authored] public required WorldColors World { get; init; }

    /// <summary>What helps most now. The others stand at the left.</summary>
    [Authored] public required Button Main { get; init; }
    [Authored] public required Button Restart { get; init; }
    [Authored] public required Button Upgrade { get; init; }
    [Authored] public required Button Next { get; init; }

    public void Init(RaceResultScreenPresenter presenter)
    {
        Main.SetAction(() => (_mainWay switch
        {
            Way.Repair => presenter.OnRepairButton,
            Way.Restart => presenter.OnRestartButton,
            _ => (Action)presenter.OnNextButton,
        })());
        Restart.SetAction(presenter.OnRestartButton);
        Upgrade.SetAction(presenter.OnUpgradeButton);
        Next.SetAction(presenter.OnNextButton);
    }

    public override void Repaint(RaceResultScreenModel model)
    {
        Caption.Text = model.Caption;
        Outcome.Localize(!model.IsWinner ? "lbl_racescr_youlose" : model.PlaceModels.Count == 1 ? "lbl_racescr_finish" : "lbl_racescr_win");
        (Outcome.Color, Outcome.Shadow) = (model.IsWinner ? Style.Go : Style.Text, model.IsWinner ? WinnersGlow : null);
        World.Saturation = model.IsWinner ? 1 : .3f;
        FalseStart.SetActive(model.IsFalseStart);
        Worn.SetActive(model.IsNeedRepairCar && !model.IsShowingRewards);
        WornTitle.Localize("lbl_result_worn", model.CarName);
        RivalWords.Text = model.RivalWords is { } words ? "lbl_words_of".Localize(words) : "";
        RepaintPlaces(model);
        RepaintRewards(model);
        RepaintButtons(model);
    }

    private void RepaintPlaces(RaceResultScreenModel model)
    {
        var winnersTime = model.PlaceModels.FirstOrDefault(static driver => driver.Place == 0)?.FinishTime ?? 0;
        var condition = model.DurabilitySpending == 0 ? null
            : "lbl_result_condition".Localize($"{model.Durability + model.DurabilitySpending}%", $"<color=#F5F8FB>{model.Durability}%</color>");
        for (var i = 0; i < PlaceViews.Length; i++)
        {
            var view = PlaceViews[i];
            view.Object.SetActive(i < model.PlaceModels.Count);
            if (i >= model.PlaceModels.Count) continue;
            var driver = model.PlaceModels[i];
            view.Repaint(driver, winnersTime, driver.IsPlayer ? condition : null);
            Put(view, FirstRow + driver.Place * RowStep);
        }
    }

    private void RepaintRewards(RaceResultScreenModel model)
    {
        var isList = model.Rewards is { ScreenType: RaceResultRewardsScreenType.Result };
        var isNew = isList && !RewardItems.Object.ActiveSelf;
        // What was won stays to be seen while the popups of the later steps come.
        if (isNew) RewardItems.Setup(model.Rewards!.Items, model.Rewards.LockedItems);
        RewardItems.Object.SetActive(model.IsShowingRewards && (isList || RewardItems.Object.ActiveSelf));
        RewardsCaption.SetActive(RewardItems.Object.ActiveSelf);
    }

    private void RepaintButtons(RaceResultScreenModel model)
    {
        var (canRestart, isRestartNext) = (model.IsEnabledRestart || model.IsEnabledFreeRestart, model.IsEnabledFreeRestart && !model.IsNeedRepairCar);
        if (model.AvailableRepair) SetMain("lbl_repair_btn", Icon.Service, null, Way.Repair);
        else if (isRestartNext) SetMain("lbl_quick_again", Icon.Repeat, null, Way.Restart);
        else SetMain("lbl_next_btn", null, Icon.Forward, Way.Next);

        Restart.Object.SetActive(canRestart && !isRestartNext);
        Restart.IsInteractable = !model.IsNeedRepairCar && !(model.IsEnabledRestart && model.Race.IsNotEnoughTicket);
        if (model.IsEnabledRestart) Restart.ShowCost(model.Race);
        else (Restart.EndIcon, Restart.EndText) = (null, "");
        Upgrade.Object.SetActive(model.AvailableUpgrade);
        Upgrade.HasNews = model.HasAnyAvailableUpgradesForPurchase;
        Next.Object.SetActive(model.AvailableRepair || isRestartNext);
    }

    private void SetMain(string text, Sprite? icon, Sprite? endIcon, Way way)
    {
        Main.Localize(text);
        (Main.Icon, Main.EndIcon) = (icon, endIcon);
        _mainWay = way;
    }

    private static void Put(UiComponent view, float y)
    {
        var rect = (RectTransform)view.Transform;
        var place = Place.OnScreen(64, y, 888, 144, Align.TopLeft);
        rect.AnchoredPosition = place.AnchoredPosition;
    }
}
