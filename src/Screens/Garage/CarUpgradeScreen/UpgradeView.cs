using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The selected upgrade, on a panel of 436×872: its effect, its price, and the one action that is possible.</summary>
public sealed class UpgradeView : UiComponent
{
    private const string Next = "Next";

    private readonly Image _tierMark = new() { IsSlanted = true, Radius = 2 };
    private readonly Planimator _movement = new() { States = { Motion.State(Next, Motion.Slide("part", new(32, 0))) } };
    private readonly Label _title = new() { Role = Style.Figure, Fit = TextFit.Shrink };
    private readonly Label _level = new() { Role = Style.Figure, Align = Align.MiddleRight };
    private readonly Label _description = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft };

    /// <summary>The duration and the free bays, shown before the installation.</summary>
    private SceneObject _facts = null!;
    private readonly Label _duration = new() { Role = Style.SmallAmount, Align = Align.MiddleRight };
    private readonly Label _bays = new() { Role = Style.SmallAmount, Align = Align.MiddleRight };
    private readonly CarUpgradeButtonSound _startSound = new();
    private readonly ProgressBar _progress = new() { Color = Style.Wait };
    private readonly ReasonBox _reason = new();
    private readonly Label _allInstalledText = new() { Role = Style.Body, Color = Style.SecondText, Align = Align.TopCenter, Wraps = true };

    private readonly UIPool<UIPrice> _prices = new();
    private WorkshopJob? _work;
    private string _shown = "";

    public Glow Glow { get; } = new();
    public Image Icon { get; } = new() { LineWidth = 1.5f };
    public Label Tier { get; } = new() { Role = Style.PanelCaption };
    public SceneObject Prices { get; private set; } = null!;
    public Button Start { get; } = new() { Role = Style.Primary, RestsAtFirst = true };
    public SceneObject Waiting { get; } = new("waiting", active: false) { new LoadingIndicator() };
    public SceneObject Installing { get; private set; } = null!;
    public Countdown RemainingTime { get; } = new();
    public SkipButton Skip { get; } = new();
    public Button GoToClub { get; } = new() { RestsAtFirst = true };
    public SceneObject AllInstalled { get; private set; } = null!;

    /// <summary>Null while there is nothing to press: if the player cannot pay, the focus stays on the tiles.</summary>
    public Control? MainControl => Start.Object.ActiveInHierarchy && (Start.IsInteractable || Waiting.ActiveSelf) ? Start : GoToClub.Object.ActiveInHierarchy ? GoToClub : null;

    public SceneObject Build(RectTransform place) => new("upgrade")
    {
        place, this, new Panel { ClipsContent = true }, _movement,
        new SceneObject("part")
        {
            Place.Across(0, 480), new UiGroup(),
            new SceneObject("glow") { Place.At(38, -24, 360, 360), Glow },
            new SceneObject("icon") { Place.At(122, 60, 192, 192), Icon },
            new SceneObject("mark") { Place.At(28, 299, 28, 11), _tierMark },
            new SceneObject("stage") { Place.At(68, 288, 300, 32), Tier, new Localized() },
            new SceneObject("name") { Place.At(28, 322, 290, 60), _title, new Localized() },
            new SceneObject("level") { Place.At(288, 322, 120, 60), _level },
            new SceneObject("effect") { Place.At(28, 392, 380, 72), _description, new Localized() },
        },
        new SceneObject("line") { Place.At(28, 484, 380, 1.5f), new Image { Color = Style.Track } },
        BuildFacts(), BuildInstalling(), BuildAllInstalled(),
        BuildStart(),
        _reason.Build(Place.At(28, 736, 380, 108)),
        new SceneObject("club") { Place.At(38, 764, 360, 80), GoToClub, new Localized("lbl_upgrade_toclub_btn") },
    };

    public void Repaint(UpgradeViewModel model, UpgradePanelState state, bool isSkipping)
    {
        ShowPart(model);
        var isIn = state is UpgradePanelState.AllInstalled or UpgradePanelState.Installing;
        var isOverLimit = state == UpgradePanelState.OverLimit;
        _facts.SetActive(!isIn);
        Prices.SetActive(!isIn && !isOverLimit);
        Start.Object.SetActive(state is UpgradePanelState.Ready or UpgradePanelState.Starting);
        Start.IsInteractable = state == UpgradePanelState.Ready && model.CanPurchase;
        Start.Localize(state == UpgradePanelState.Starting ? "" : "lbl_install_btn");
        Waiting.SetActive(state == UpgradePanelState.Starting);
        if (Installing.ActiveInHierarchy) // a press after the end was meant to finish the installation, in the same place
            foreach (var button in (Button[])[Start, GoToClub]) button.IgnorePressesBriefly();
        Installing.SetActive(state == UpgradePanelState.Installing);
        AllInstalled.SetActive(state == UpgradePanelState.AllInstalled);
        GoToClub.Object.SetActive(isOverLimit && !model.IsClubWorkshop);
        if (!isIn) ShowFacts(model);
        _bays.Object.Parent!.SetActive(state != UpgradePanelState.OtherInstalling); // a free bay is useless to a car that is already in another one
        ShowReason(model, state);
        ShowWork(model, state, isSkipping);
    }

    protected override void Update()
    {
        if (_work is not null) _progress.Value = MathF.Round(_work.Progress * 380) / 380;
    }

    private SceneObject BuildFacts()
    {
        return _facts = new("facts")
        {
            Place.At(28, 504, 380, 100),
            Fact(0, Vantra.Ui.Icon.Clock, "lbl_upgrade_time", _duration), Fact(56, Vantra.Ui.Icon.Service, "lbl_upgrade_bays", _bays),
        };

        static SceneObject Fact(float y, Sprite icon, string title, Label value) => new(title)
        {
            Place.At(0, y, 380, 44),
            new SceneObject("icon") { Place.At(0, 8, 28, 28), new Image { Sprite = icon, Color = Style.SecondText } },
            new SceneObject("title") { Place.At(44, 0, 210, 44), new Label { Role = Style.MessageText, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized(title) },
            new SceneObject("value") { Place.At(0, 0, 120, 44, Align.TopRight), value },
        };
    }

    private SceneObject BuildStart()
    {
        Prices = new("prices") { Place.At(28, 650, 380, 56), new Row { Spacing = 28, Align = Align.Center }, _prices.First(static () => new UIPrice().Build(Place.Size(), Style.Amount)) };
        return new("start")
        {
            Prices,
            new SceneObject("install") { Place.At(38, 744, 360, 100), Start, new UIClickSound(), _startSound, new Localized(), Waiting },
        };
    }

    private SceneObject BuildInstalling() => Installing = new("installing", active: false)
    {
        new SceneObject("caption") { Place.At(28, 508, 380, 32), new Label { Role = Style.PanelCaption, Color = Style.Wait, Align = Align.Center }, new Localized("lbl_upgrade_installing") },
        RemainingTime.Build(Place.At(28, 544, 380, 104), Style.Countdown, Align.Center, Style.Text),
        new SceneObject("bar") { Place.At(28, 680, 380, 10), _progress },
        Skip.Build(Place.At(38, 744, 360, 100)),
    };

    private SceneObject BuildAllInstalled() => AllInstalled = new("all installed", active: false)
    {
        new SceneObject("disc") { Place.At(182, 540, 72, 72), new Panel { Role = new() { Fill = Style.Good.WithAlpha(.14f), Radius = 36 } } },
        new SceneObject("tick") { Place.At(200, 558, 36, 36), new Image { Sprite = Vantra.Ui.Icon.Check, Color = Style.Good } },
        new SceneObject("title") { Place.At(28, 628, 380, 44), new Label { Role = Style.CardName, Align = Align.Center, Fit = TextFit.Shrink }, new Localized("lbl_upgrade_full") },
        new SceneObject("text") { Place.At(28, 674, 380, 80), _allInstalledText, new Localized() },
    };

    private void ShowPart(UpgradeViewModel model)
    {
        var balance = model.Balance;
        if (_shown != balance.Name && _shown.Length > 0 && Object.ActiveInHierarchy) _movement.Play(Next);
        _shown = balance.Name;
        (Icon.Sprite, Glow.Color) = (model.Icon, model.TierColor.WithAlpha(.45f));
        _tierMark.Color = Tier.Color = model.TierColor;
        Tier.Localize(balance.Tier.NameId);
        _title.Localize(balance.Base.NameId);
        _level.Text = FractionText.Format(model.InstalledCount, model.TotalCount);
        _description.Localize(balance.Base.DescId);
        _allInstalledText.Localize(model.Type switch
        {
            UpgradeType.Engine => "lbl_upgrade_full_engine",
            UpgradeType.DriveTrain => "lbl_upgrade_full_drivetrain",
            UpgradeType.Tires => "lbl_upgrade_full_tires",
            UpgradeType.Weight => "lbl_upgrade_full_weight",
            _ => "lbl_upgrade_full_nitro",
        });
        _startSound.SetUpgradeType(model.Type);
    }

    private void ShowFacts(UpgradeViewModel model)
    {
        _duration.Text = JobTime.Format(model.InstallDuration);
        _bays.Text = FractionText.Format(model.FreeBays == 0 ? "<color=wait>0</color>" : model.FreeBays, $"/{model.AllBays}");
        _prices.Rebuild(model.Costs, static (price, cost, _) => price.Display(cost));
    }

    private void ShowReason(UpgradeViewModel model, UpgradePanelState state)
    {
        _reason.Object.SetActive(state is UpgradePanelState.NoFreeBay or UpgradePanelState.OtherInstalling or UpgradePanelState.OverLimit);
        _reason.Rect.AnchoredPosition = _reason.Rect.AnchoredPosition with { Y = GoToClub.Object.ActiveSelf ? -686 : -790 };
        if (state == UpgradePanelState.NoFreeBay) _reason.Show(Vantra.Ui.Icon.Clock, "lbl_upgrade_nobay", model.NextFreeBay is null ? "" : "lbl_upgrade_nobay_desc", model.NextFreeBay);
        else if (state == UpgradePanelState.OtherInstalling) _reason.Show(Vantra.Ui.Icon.Clock, "lbl_upgrade_other", LocalizationKey.InstallationTime, model.InstallationEnd);
        else if (state == UpgradePanelState.OverLimit) _reason.Show(Vantra.Ui.Icon.Lock, "", model.IsClubWorkshop ? LocalizationKey.UpgradeLimitClub : LocalizationKey.UpgradeLimit);
    }

    private void ShowWork(UpgradeViewModel model, UpgradePanelState state, bool isSkipping)
    {
        _work = null;
        if (state != UpgradePanelState.Installing) return;
        _work = new(Cloud.Shared.Workshop.WorkshopSlotType.Upgrade, model.InstallationEnd, model.InstallationDuration);
        RemainingTime.Show(_work.End);
        Skip.Show(_work.End);
        Skip.Button.IsInteractable = !isSkipping;
        Update();
    }
}
