using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The upgrade that is looked at, on a panel of 436×872: what it does, what it takes, and the one thing to do about it.</summary>
public sealed class UpgradeView : UiComponent
{
    [Authored] public Glow Glow { get; private set; } = null!;
    [Authored] public Image Icon { get; private set; } = null!;
    [Authored] public Image TierMark { get; private set; } = null!;
    [Authored] public Planimator Movement { get; private set; } = null!;
    [Authored] public Label Tier { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Label Level { get; private set; } = null!;
    [Authored] public Label Description { get; private set; } = null!;

    /// <summary>Time and free bays, while it is not in.</summary>
    [Authored] public SceneObject Facts { get; private set; } = null!;
    [Authored] public Label Duration { get; private set; } = null!;
    [Authored] public Label Bays { get; private set; } = null!;
    [Authored] public SceneObject Prices { get; private set; } = null!;
    [Authored] public Button Start { get; private set; } = null!;
    [Authored] public CarUpgradeButtonSound StartSound { get; private set; } = null!;
    [Authored] public SceneObject Waiting { get; private set; } = null!;

    [Authored] public SceneObject Installing { get; private set; } = null!;
    [Authored] public Countdown RemainingTime { get; private set; } = null!;
    [Authored] public ProgressBar Progress { get; private set; } = null!;
    [Authored] public SkipButton Skip { get; private set; } = null!;

    [Authored] public ReasonBox Reason { get; private set; } = null!;
    [Authored] public Button GoToClub { get; private set; } = null!;
    [Authored] public SceneObject AllInstalled { get; private set; } = null!;
    [Authored] public Label LastWord { get; private set; } = null!;

    private const string Next = "Next";

    private readonly UIPool<UIPrice> _prices = new();
    private CarWork? _work;
    private string _shown = "";

    public Control? MainControl => Start.Object.ActiveInHierarchy ? Start : GoToClub.Object.ActiveInHierarchy ? GoToClub : null;

    public SceneObject Build(RectTransform place)
    {
        (Glow, Icon, TierMark) = (new(), new() { LineWidth = 1.5f }, new() { Leans = true, Radius = 2 });
        (Tier, Title, Level) = (new() { Role = Style.PanelCaption }, new() { Role = Style.Figure, Fit = TextFit.Shrink }, new() { Role = Style.Figure, Align = Align.MiddleRight });
        (GoToClub, Movement) = (new(), new() { States = { Motion.State(Next, Motion.Slide("part", new(32, 0))) } });
        Description = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft };
        return new("upgrade")
        {
            place, this, new Panel { ClipsContent = true }, Movement,
            new SceneObject("part")
            {
                Place.Across(0, 480), new UiGroup(),
                new SceneObject("glow") { Place.At(38, -24, 360, 360), Glow },
                new SceneObject("icon") { Place.At(122, 60, 192, 192), Icon },
                new SceneObject("mark") { Place.At(28, 299, 28, 11), TierMark },
                new SceneObject("stage") { Place.At(68, 288, 300, 32), Tier, new Localized() },
                new SceneObject("name") { Place.At(28, 322, 290, 60), Title, new Localized() },
                new SceneObject("level") { Place.At(288, 322, 120, 60), Level },
                new SceneObject("effect") { Place.At(28, 392, 380, 72), Description, new Localized() },
            },
            new SceneObject("line") { Place.At(28, 484, 380, 1.5f), new Image { Color = Style.Track } },
            BuildFacts(), BuildInstalling(), BuildAllInstalled(),
            BuildStart(),
            (Reason = new()).Build(Place.At(28, 736, 380, 108)),
            new SceneObject("club") { Place.At(38, 764, 360, 80), GoToClub, new Localized("lbl_upgrade_toclub_btn") },
        };
    }

    public void Repaint(UpgradeViewModel model, UpgradePanelState state, bool isSkipping)
    {
        ShowPart(model);
        var isIn = state is UpgradePanelState.AllInstalled or UpgradePanelState.Installing;
        var isOverLimit = state == UpgradePanelState.OverLimit;
        Facts.SetActive(!isIn);
        Prices.SetActive(!isIn && !isOverLimit);
        Start.Object.SetActive(state is UpgradePanelState.Ready or UpgradePanelState.Starting);
        Start.IsInteractable = state == UpgradePanelState.Ready && model.CanPurchase;
        Start.Localize(state == UpgradePanelState.Starting ? "" : "lbl_install_btn");
        Waiting.SetActive(state == UpgradePanelState.Starting);
        Installing.SetActive(state == UpgradePanelState.Installing);
        AllInstalled.SetActive(state == UpgradePanelState.AllInstalled);
        GoToClub.Object.SetActive(isOverLimit && !model.IsClubWorkshop);
        if (!isIn) ShowFacts(model);
        ShowReason(model, state);
        ShowWork(model, state, isSkipping);
    }

    protected override void Update()
    {
        if (_work is not null) Progress.Value = MathF.Round(_work.Progress * 380) / 380;
    }

    private SceneObject BuildFacts()
    {
        (Duration, Bays) = (new() { Role = Style.SmallAmount, Align = Align.MiddleRight }, new() { Role = Style.SmallAmount, Align = Align.MiddleRight });
        return Facts = new("facts")
        {
            Place.At(28, 504, 380, 100),
            Fact(0, Vantra.Ui.Icon.Clock, "lbl_upgrade_time", Duration), Fact(56, Vantra.Ui.Icon.Service, "lbl_upgrade_bays", Bays),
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
        (Start, StartSound, Waiting) = (new() { Role = Style.Primary }, new(), new("waiting", active: false) { new Waiting() });
        Prices = new("prices") { Place.At(28, 650, 380, 56), new Row { Spacing = 28, Align = Align.Center }, _prices.First(static () => new UIPrice().Build(Place.Size(), Style.Amount)) };
        return new("start")
        {
            Prices,
            new SceneObject("install") { Place.At(38, 744, 360, 100), Start, new UIClickSound(), StartSound, new Localized(), Waiting },
        };
    }

    private SceneObject BuildInstalling()
    {
        Progress = new() { Color = Style.Wait };
        return Installing = new("installing", active: false)
        {
            new SceneObject("caption") { Place.At(28, 508, 380, 32), new Label { Role = Style.PanelCaption, Color = Style.Wait, Align = Align.Center }, new Localized("lbl_upgrade_installing") },
            (RemainingTime = new()).Build(Place.At(28, 544, 380, 104), Style.Countdown, Align.Center, Style.Text),
            new SceneObject("bar") { Place.At(28, 680, 380, 10), Progress },
            (Skip = new()).Build(Place.At(38, 744, 360, 100)),
        };
    }

    private SceneObject BuildAllInstalled()
    {
        LastWord = new() { Role = Style.Body, Color = Style.SecondText, Align = Align.TopCenter, Wraps = true };
        return AllInstalled = new("all installed", active: false)
        {
            new SceneObject("disc") { Place.At(182, 540, 72, 72), new Panel { Role = new() { Fill = Style.Good.WithAlpha(.14f), Radius = 36 } } },
            new SceneObject("tick") { Place.At(200, 558, 36, 36), new Image { Sprite = Vantra.Ui.Icon.Check, Color = Style.Good } },
            new SceneObject("title") { Place.At(28, 628, 380, 44), new Label { Role = Style.CardName, Align = Align.Center, Fit = TextFit.Shrink }, new Localized("lbl_upgrade_full") },
            new SceneObject("text") { Place.At(28, 674, 380, 80), LastWord, new Localized() },
        };
    }

    private void ShowPart(UpgradeViewModel model)
    {
        var balance = model.Balance;
        if (_shown != balance.Name && _shown.Length > 0 && Object.ActiveInHierarchy) Movement.Play(Next);
        _shown = balance.Name;
        (Icon.Sprite, Glow.Color) = (model.Icon, model.TierColor.WithAlpha(.45f));
        TierMark.Color = Tier.Color = model.TierColor;
        Tier.Localize(balance.Tier.NameId);
        Title.Localize(balance.Base.NameId);
        Level.Text = Share.Format(model.InstalledCount, model.TotalCount);
        Description.Localize(balance.Base.DescId);
        LastWord.Localize(model.Type switch
        {
            UpgradeType.Engine => "lbl_upgrade_full_engine",
            UpgradeType.DriveTrain => "lbl_upgrade_full_drivetrain",
            UpgradeType.Tires => "lbl_upgrade_full_tires",
            UpgradeType.Weight => "lbl_upgrade_full_weight",
            _ => "lbl_upgrade_full_nitro",
        });
        StartSound.SetUpgradeType(model.Type);
    }

    private void ShowFacts(UpgradeViewModel model)
    {
        Duration.Text = JobTime.Format(model.InstallDuration);
        Bays.Text = Share.Format(model.FreeBays == 0 ? "<color=wait>0</color>" : model.FreeBays, $"/{model.AllBays}");
        _prices.Rebuild(model.Costs, static (price, cost, _) => price.Display(cost));
    }

    private void ShowReason(UpgradeViewModel model, UpgradePanelState state)
    {
        Reason.Object.SetActive(state is UpgradePanelState.NoFreeBay or UpgradePanelState.OtherInstalling or UpgradePanelState.OverLimit);
        Reason.Rect.AnchoredPosition = Reason.Rect.AnchoredPosition with { Y = GoToClub.Object.ActiveSelf ? -686 : -790 };
        if (state == UpgradePanelState.NoFreeBay) Reason.Show(Vantra.Ui.Icon.Clock, "lbl_upgrade_nobay", model.NextFreeBay is null ? "" : "lbl_upgrade_nobay_desc", model.NextFreeBay);
        else if (state == UpgradePanelState.OtherInstalling) Reason.Show(Vantra.Ui.Icon.Clock, "lbl_upgrade_other", LocalizationKey.InstallationTime, model.InstallationEnd);
        else if (state == UpgradePanelState.OverLimit) Reason.Show(Vantra.Ui.Icon.Lock, "", model.IsClubWorkshop ? LocalizationKey.UpgradeLimitClub : LocalizationKey.UpgradeLimit);
    }

    private void ShowWork(UpgradeViewModel model, UpgradePanelState state, bool isSkipping)
    {
        _work = null;
        if (state != UpgradePanelState.Installing) return;
        _work = new(Cloud.Shared.Workshop.WorkshopSlotType.Upgrade, model.InstallationEnd, model.InstallDuration);
        RemainingTime.Show(_work.End);
        Skip.Show(_work.End);
        Skip.Button.IsInteractable = !isSkipping;
        Update();
    }
}
