using Balance.Assets;
using QVX.UI.InventoryRewardItems;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class RaceResultScreenView : ScreenView<RaceResultScreenModel, RaceResultScreenPresenter>
{
    private const float FirstRow = 336, RowStep = 160;

    private static readonly Shadow WinnersGlow = new(Style.Go.WithAlpha(.45f), 48);
    private static readonly BoxStyle WornPanel = Style.Panel with { EdgeColor = Style.Bad.WithAlpha(.5f) };

    private readonly Label _caption = new() { Role = Style.Caption, Color = Style.SecondText }, _outcome = new() { Role = Style.Outcome };
    private readonly ParticipantResultView[] _placeViews = [new(), new()];
    private readonly Label _rivalWords = new() { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink };
    private readonly Label _wornTitle = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    private readonly SceneObject _falseStart = BuildFalseStart();
    private readonly SceneObject _rewardsCaption = new("rewards caption")
    {
        Place.OnScreen(64, 704, 600, 28), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized("lbl_racescr_rewards"),
    };
    private readonly RewardItems _rewardItems = new();
    private readonly SceneSaturation _world = new();
    private readonly Button _restart = new() { Icon = Icon.Repeat }, _upgrade = new() { Icon = Icon.Upgrade }, _repair = new() { Icon = Icon.Service }, _next = new() { EndIcon = Icon.Forward };
    private SceneObject _worn = null!;

    /// <summary>The most useful next step; the other buttons are on the left.</summary>
    public Button Main { get; } = new() { Role = Style.Primary };

    protected override SceneObject Build() => Motion.Screen(new("Result")
    {
        this, _world,
        ScreenVignette.Build(left: .92f, leftWidth: 1300, right: 0, top: 0, bottom: .5f),
        new SceneObject("caption") { Place.OnScreen(64, 56, 1200, 32), _caption },
        new SceneObject("outcome") { Place.OnScreen(60, 104, 1100, 200), _outcome, new Localized() },
        new SceneObject("places")
        {
            Place.Fill(), _placeViews[0].Build("first", Place.LeftHalf(336, 144, Align.TopLeft)), _placeViews[1].Build("second", Place.LeftHalf(496, 144, Align.TopLeft)),
        },
        new SceneObject("rival's words") { Place.OnScreen(200, 644, 752, 36), _rivalWords },
        _falseStart, (_worn = BuildWorn(_wornTitle)), _rewardsCaption,
        _rewardItems.Build(Place.BesideRight(744, 160)),
        new SceneObject("ways")
        {
            Place.OnScreen(73, 928, 1240, 88), new Row { Spacing = 34 },
            BuildAction("again", _restart.AddClick(Presenter.OnRestartButton), "lbl_quick_again"), BuildAction("upgrade", _upgrade.AddClick(Presenter.OnUpgradeButton), LocalizationKey.Upgrade),
            BuildAction("repair", _repair.AddClick(Presenter.OnRepairButton), "lbl_repair_btn"), BuildAction("next", _next.AddClick(Presenter.OnNextButton), "lbl_next_btn"),
        },
        new SceneObject("main") { Place.MainButton, Main, new Localized() },
    });

    public override void Repaint(RaceResultScreenModel model)
    {
        _caption.Text = model.Caption;
        var isAlone = model.IsWinner && model.PlaceModels.Count == 1;
        _outcome.Localize(isAlone || model.IsCalledOff ? "lbl_racescr_finish" : model.IsWinner ? "lbl_racescr_win" : "lbl_racescr_youlose");
        (_outcome.Color, _outcome.Shadow) = (model.IsWinner ? Style.Go : Style.Text, model.IsWinner ? WinnersGlow : null);
        _world.Saturation = model.IsWinner || model.IsCalledOff ? 1 : .3f;
        _falseStart.SetActive(model.IsFalseStart);
        _worn.SetActive(model.IsNeedRepairCar && !model.IsShowingRewards);
        _wornTitle.Localize("lbl_result_worn", model.CarName);
        _rivalWords.Text = model.RivalWords is { } words ? "lbl_words_of".Localize(words) : "";
        RepaintPlaces(model);
        RepaintRewards(model);
        RepaintButtons(model);
    }

    private void RepaintPlaces(RaceResultScreenModel model)
    {
        var winnersTime = model.PlaceModels.FirstOrDefault(static driver => driver.Place == 0)?.FinishTime ?? 0;
        var condition = model.DurabilitySpending == 0 ? null
            : "lbl_result_condition".Localize(Amounts.FormatPercent(model.Durability + model.DurabilitySpending), $"<color=#F5F8FB>{Amounts.FormatPercent(model.Durability)}</color>");
        for (var i = 0; i < _placeViews.Length; i++)
        {
            var view = _placeViews[i];
            view.Object.SetActive(i < model.PlaceModels.Count);
            if (i >= model.PlaceModels.Count) continue;
            var driver = model.PlaceModels[i];
            view.Repaint(driver, winnersTime, driver.IsPlayer ? condition : null);
            Put(view, FirstRow + (model.IsCalledOff ? i : driver.Place) * RowStep);
        }
    }

    private void RepaintRewards(RaceResultScreenModel model)
    {
        var isList = model.Rewards is { ScreenType: RaceResultRewardsScreenType.Result };
        var isNew = isList && !_rewardItems.Object.ActiveSelf;
        // The rewards stay visible during the popups of the later steps.
        if (isNew) _rewardItems.Setup(model.Rewards!.Items, model.Rewards.LockedItems);
        _rewardItems.Object.SetActive(model.IsShowingRewards && (isList || _rewardItems.Object.ActiveSelf));
        _rewardsCaption.SetActive(_rewardItems.Object.ActiveSelf);
    }

    private void RepaintButtons(RaceResultScreenModel model)
    {
        var (canRestart, isRestartNext) = (model.IsEnabledRestart || model.IsEnabledFreeRestart, model.IsEnabledFreeRestart && !model.IsNeedRepairCar);
        var isRepairNext = model is { AvailableRepair: true, IsShowingRewards: false, RewardsQueue.Count: 0 }; // rewards come first, and the same button leads through all of them
        if (isRepairNext) SetMain("lbl_repair_btn", Icon.Service, null, Presenter.OnRepairButton);
        else if (isRestartNext) SetMain("lbl_quick_again", Icon.Repeat, null, Presenter.OnRestartButton);
        else SetMain("lbl_next_btn", null, Icon.Forward, Presenter.OnNextButton);

        _restart.Object.SetActive(canRestart && !isRestartNext);
        _restart.IsInteractable = !model.IsNeedRepairCar && !(model.IsEnabledRestart && model.Race.IsNotEnoughTicket);
        if (model.IsEnabledRestart) _restart.ShowCost(model.Race);
        else (_restart.EndIcon, _restart.EndText) = (null, "");
        _upgrade.Object.SetActive(model.AvailableUpgrade);
        _upgrade.HasNews = model.HasAnyAvailableUpgradesForPurchase;
        _repair.Object.SetActive(model.AvailableRepair && !isRepairNext);
        _next.Object.SetActive(isRepairNext || isRestartNext);
    }

    private void SetMain(string text, Sprite? icon, Sprite? endIcon, Action way)
    {
        Main.Localize(text);
        (Main.Icon, Main.EndIcon) = (icon, endIcon);
        Main.SetAction(way);
    }

    private static void Put(UiComponent view, float y)
    {
        var rect = (RectTransform)view.Transform;
        var place = Place.LeftHalf(y, 144, Align.TopLeft);
        rect.AnchoredPosition = place.AnchoredPosition;
    }

    private static SceneObject BuildAction(string name, Button button, string text) => new(name) { Place.Size(height: 88), button, new Localized(text) };

    private static SceneObject BuildFalseStart() => new("false start", active: false)
    {
        Place.LeftHalf(336, 144, Align.TopLeft), new Panel(),
        new SceneObject("lane") { Place.At(0, 0, 8, 144), new Image { Color = Style.Wait } },
        new SceneObject("lights") { Place.At(44, 44, 56, 56), new Image { Sprite = Icon.Lights, Color = Style.Wait } },
        new SceneObject("title") { Place.At(136, 24, 700, 52), new Label { Role = Style.Figure }, new Localized("lbl_result_false") },
        new SceneObject("text") { Place.At(136, 78, 724, 40), new Label { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_result_false_desc") },
    };

    private static SceneObject BuildWorn(Label title) => new("worn", active: false)
    {
        Place.LeftHalf(688, 112, Align.TopLeft), new Panel { Role = WornPanel },
        new SceneObject("wrench") { Place.At(40, 36, 40, 40), new Image { Sprite = Icon.Service, Color = Style.BadText } },
        new SceneObject("title") { Place.At(136, 18, 560, 40), title, new Localized() },
        new SceneObject("text") { Place.At(136, 56, 560, 32), new Label { Role = Style.Note, Color = Style.SecondText }, new Localized("lbl_result_worn_desc") },
        new SceneObject("condition") { Place.At(28, 32, 96, 48, Align.TopRight), new Badge { Color = Style.Bad, IsSlanted = false, Text = Amounts.FormatPercent(0), TextRole = Style.TinyAmount } },
    };
}
