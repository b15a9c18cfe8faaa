using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CampaignChaptersScreenView : ScreenView<CampaignChaptersScreenModel>
{
    private readonly UIPool<ChapterTileView> _tiles = new();
    private CampaignChaptersScreenPresenter _presenter = null!;

    [Authored] public required TopWidget Top { get; init; }
    [Authored] public required Label Title { get; init; }
    [Authored] public required Label Progress { get; init; }
    [Authored] public required ProgressBar Bar { get; init; }
    [Authored] public required RewardLine Rewards { get; init; }
    [Authored] public required ScrollView Scroll { get; init; }
    [Authored] public required ChapterTileView Tile { get; init; }

    /// <summary>The tile with the next race; where all are won, the last one.</summary>
    public ChapterTileView? First { get; private set; }

    public void Init(CampaignChaptersScreenPresenter presenter) => _presenter = presenter;

    public override void Repaint(CampaignChaptersScreenModel model)
    {
        Top.View!.SetTitle(model.CurrentlySelectedClass?.TitleId ?? "mode_campaign");
        Title.Localize(model.CurrentlySelectedClass?.TitleId);
        Progress.Text = CampaignTexts.WritePercent(model.ProgressPercent);
        Bar.Value = model.ProgressPercent / 100;
        Rewards.Show(model.CurrentlySelectedClass?.CompletionReward);
        First = null;
        _tiles.Rebuild(model.Chapters, Tile, (tile, shown, _) =>
        {
            tile.Setup(shown);
            tile.Button.SetAction(() => Press(tile, shown));
            if (!shown.Locked) First = tile;
        });
    }

    private void Press(ChapterTileView tile, CampaignChapterTileModel shown)
    {
        UIClickHelper.NotifyTileClicked(tile.Object, shown.Locked);
        _presenter.OnSelect(shown, tile.Icon);
    }
}
