using Vantra;
using Vantra.Ui;

namespace QVX.UI;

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
        var strip = ScrollStrip.Build(Place.OnScreen(64, 296, 1792, ChapterTileView.Height), spacing: 16, out _, _tiles.First(static () => new ChapterTileView().Build()));
        Scroll = strip.Get<ScrollView>()!;
        return Motion.Screen(new("Chapters")
        {
            new InTheNight(),
            this,
            new DrivenCarPanel().Build(Place.OnScreen(64, 144, 436, 136)),
            new SceneObject("class")
            {
                Place.OnScreen(516, 144, 1340, 136), new Panel(),
                new SceneObject("title") { Place.At(28, 18, 700, 24), _title, new Localized() },
                new SceneObject("progress") { Place.At(28, 42, 300, 56), _progress },
                new SceneObject("bar") { Place.At(28, 105, 800, 10), _bar },
                new SceneObject("for it") { Place.At(900, 18, 412, 24), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_campaign_class_reward") },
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
        _progress.Text = CampaignTexts.WritePercent(model.ProgressPercent);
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
