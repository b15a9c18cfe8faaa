using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The chapters of one class; their pictures together form one street.</summary>
public sealed class CampaignChaptersScreen : ScreenPresenter<CampaignChaptersScreen, CampaignChaptersScreenModel, CampaignChaptersScreenView, CampaignChaptersScreenPresenter>
{
    public static Task Open(CampaignClassBalance selectedClass)
    {
        GetPresenter().Setup(selectedClass);
        return Open();
    }

    protected override bool WaitsForPictures => true;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (View!.First is not { } first) return;
        UserInterface.Current.Select(first.Button);
        View.Scroll.Show(first.Rect);
    }

    [Address("Screens/CampaignChaptersScreen")]
    private static SceneObject Template() => new CampaignChaptersScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }.Build(new CampaignChaptersScreenView());
}

public sealed class CampaignChaptersScreenModel
{
    public IReadOnlyList<CampaignChapterTileModel> Chapters { get; set; } = [];
    public CampaignClassBalance? CurrentlySelectedClass { get; set; }
    public float ProgressPercent { get; set; }
}

public sealed class CampaignChaptersScreenPresenter : Presenter<CampaignChaptersScreenModel>
{
    private string? _class;

    public void Setup(CampaignClassBalance selectedClass)
    {
        _class = selectedClass.Name;
        UpdateModel();
    }

    /// <summary>Uses the class of the next race if none was chosen.</summary>
    public override Task UpdateModel()
    {
        if (Services.User.GameContext is not { } player) return Task.CompletedTask;
        var overview = CampaignOverview.OfPlayer;
        var selected = Array.Find(player.GameBalance.CampaignClasses, campaign => campaign.Name == _class) ?? overview.NextRace?.CampaignChapter.CampaignClass;
        Model.CurrentlySelectedClass = selected;
        Model.Chapters = selected is null ? [] : overview.GetChapters(selected);
        Model.ProgressPercent = selected is null ? 0 : overview.GetPercent(selected);
        return Task.CompletedTask;
    }

    public void OnSelect(CampaignChapterTileModel tile, RawImage picture)
    {
        if (tile.Locked) InfoPopup.Open("lbl_completechapterfirst");
        else CampaignRacesScreen.Open(tile.Balance, picture).Forget();
    }
}

public sealed class CampaignChaptersScreenView : ScreenView<CampaignChaptersScreenModel, CampaignChaptersScreenPresenter>
{
    private readonly UIPool<ChapterTileView> _tiles = new();
    private readonly TopWidget _top = new();
    private readonly Label _title = new() { Role = Style.PanelCaption, Color = Style.SecondText }, _progress = new() { Role = Style.Figure };
    private readonly ProgressBar _bar = new();
    private readonly RewardLine _rewards = new();

    public ScrollView Scroll { get; private set; } = null!;

    /// <summary>The tile with the next race; where all are won, the last one.</summary>
    public ChapterTileView? First { get; private set; }

    protected override SceneObject Build()
    {
        var strip = ScrollStrip.Build(Place.Whole(296, ChapterTileView.Height), spacing: 16, out _, _tiles.First(static () => new ChapterTileView().Build()));
        Scroll = strip.Get<ScrollView>()!;
        return Motion.Screen(new("Chapters")
        {
            new DarkBackground(),
            this,
            new DrivenCarPanel().Build(Place.Left(144, 136)),
            new SceneObject("class")
            {
                Place.BesideLeft(144, 136), new Panel(),
                new SceneObject("title") { Place.At(28, 18, 700, 24), _title, new Localized() },
                new SceneObject("progress") { Place.At(28, 42, 300, 56), _progress },
                new SceneObject("bar") { Place.At(28, 105, 800, 10), _bar },
                new SceneObject("for it")
                {
                    Place.At(900, 18, 412, 24), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Fit = TextFit.Shrink },
                    new Localized("lbl_campaign_class_reward"),
                },
                _rewards.Build(Place.At(900, 56, 412, 56), Style.Amount, spacing: 48),
            },
            strip,
            _top.Build(),
        });
    }

    public override void Repaint(CampaignChaptersScreenModel model)
    {
        _top.View!.SetTitle(model.CurrentlySelectedClass?.TitleId ?? "mode_campaign");
        _title.Localize(model.CurrentlySelectedClass?.TitleId);
        _progress.Text = Amounts.FormatPercent(MathF.Round(model.ProgressPercent));
        _bar.Value = model.ProgressPercent / 100;
        _rewards.Show(model.CurrentlySelectedClass?.CompletionReward);
        First = null;
        _tiles.Rebuild(model.Chapters, (tile, shown, _) =>
        {
            tile.Setup(shown);
            tile.Button.SetAction(() => Press(tile, shown));
            if (!shown.Locked) First = tile;
        });
    }

    private void Press(ChapterTileView tile, CampaignChapterTileModel shown)
    {
        UIClickHelper.NotifyTileClicked(tile.Object, shown.Locked);
        Presenter.OnSelect(shown, tile.Icon);
    }
}
