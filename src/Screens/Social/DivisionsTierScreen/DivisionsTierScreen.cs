using QVX.SerializationData.Balance.Impl.Divisions;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The classes that race for points this season.</summary>
public sealed class DivisionsTierScreen : ScreenPresenter<DivisionsTierScreen, DivisionsTierScreenModel, DivisionsTierScreenView, DivisionsTierScreenPresenter>
{
    protected override void LoadData() => Presenter.LoadSeason().Forget();

    protected override bool WaitsForPictures => true;

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.First);
    }

    [Address("Screens/DivisionsTierScreen")]
    private static SceneObject Template() => new DivisionsTierScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new DivisionsTierScreenView());
}

public sealed class DivisionsTierScreenModel
{
    public DivisionSeasonBalance? DivisionSeasonBalance { get; set; }
    public IReadOnlyList<CampaignClassTileModel> Classes { get; set; } = [];

    /// <summary>When the running season ends, by the back end's clock.</summary>
    public DateTime? SeasonEnd { get; set; }
    public int? SeasonNumber { get; set; }
    public bool IsServerSilent { get; set; }
}

public sealed class DivisionsTierScreenPresenter : Presenter<DivisionsTierScreenModel>
{
    private readonly SeasonClock _clock = new();

    public override Task UpdateModel()
    {
        if (Services.User.GameContext is not { } player) return Task.CompletedTask;
        var balance = player.GameBalance;
        Model.DivisionSeasonBalance = balance.DivisionSeasonBalance;
        (Model.SeasonEnd, Model.SeasonNumber) = Model.DivisionSeasonBalance is { } season ? (_clock.GetEnd(season), _clock.GetNumber(season)) : default;
        Model.Classes = [.. balance.CampaignClasses.OrderBy(static campaign => campaign.Order).Select(static campaign => new CampaignClassTileModel { Balance = campaign })];
        return Task.CompletedTask;
    }

    public async Task LoadSeason()
    {
        Model.IsServerSilent = !await _clock.Load();
        Screens.ReportChange();
    }

    public void OpenTier() => DivisionsScreen.Open().Forget();

    /// <summary>Called for a class that does not race this season.</summary>
    public void OnShowInfoPopup() => InfoPopup.Open("lbl_coming_soon");

    public void OnInfoButtonClicked() => InfoPopup.Open("lbl_divisions_description");
}

public sealed class DivisionsTierScreenView : ScreenView<DivisionsTierScreenModel, DivisionsTierScreenPresenter>
{
    private readonly UIPool<DivisionTierTileView> _tiles = new();
    private Control? _first;

    private readonly Label _seasonName = new() { Role = Style.Figure, Fit = TextFit.Shrink };
    private readonly Label _until = new() { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.MiddleRight };
    private readonly Countdown _timer = new();
    private readonly Button _info = new() { Role = Style.Tool, Icon = Icon.Info };

    /// <summary>The control that has the focus at first: the class that the player drives.</summary>
    public Control First => _first ?? _info;

    protected override SceneObject Build() => Motion.Screen(new("DivisionTiers")
    {
        new DarkBackground(),
        this,
        new DrivenCarPanel().Build(Place.Left(144, 136)),
        new SceneObject("season")
        {
            Place.BesideLeft(144, 136), new Panel(),
            new SceneObject("medal") { Place.At(28, 40, 56, 56), new Image { Sprite = Icon.Medal } },
            new SceneObject("caption") { Place.At(108, 22, 500, 24), new Label { Role = Style.PanelCaption, Color = Style.SecondText }, new Localized("lbl_divisions_mode") },
            new SceneObject("name") { Place.At(108, 50, 700, 56), _seasonName, new Localized() },
            new SceneObject("until") { Place.At(820, 22, 400, 24), _until, new Localized("lbl_divisions_ends") },
            _timer.Build(Place.At(820, 50, 400, 56), Style.Figure),
            new SceneObject("info") { Place.At(1248, 36, 64, 64), _info.AddClick(Presenter.OnInfoButtonClicked) },
        },
        ScrollStrip.Build(Place.Whole(296, DivisionTierTileView.Height), spacing: 18, out _, _tiles.First(static () => new DivisionTierTileView().Build())),
        new TopWidget().Build("lbl_divisions_mode"),
    });

    protected override void OnWake() => _timer.Finished += () => Presenter.LoadSeason().Forget();

    public override void Repaint(DivisionsTierScreenModel model)
    {
        var runs = model.SeasonEnd > Services.GetTime();
        _seasonName.Localize(model.SeasonNumber is not null ? "lbl_divisions_season" : model.IsServerSilent ? "msg_connection_title" : "", model.SeasonNumber);
        _until.Object.SetActive(runs);
        _timer.Object.SetActive(runs);
        _timer.Show(model.SeasonEnd ?? default);
        _first = null;
        _tiles.Rebuild(model.Classes, (tile, shown, _) =>
        {
            tile.Setup(Presenter, shown.Balance, model.DivisionSeasonBalance);
            if (tile.CanOpen) _first = tile.Button;
        });
    }
}
