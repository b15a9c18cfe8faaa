using System.Globalization;
using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CampaignRacesScreenView : ScreenView<CampaignRacesScreenModel>
{
    private readonly UIPool<RaceTileView> _tiles = new();
    private readonly UIPool<Image> _marks = new();
    private CampaignRacesScreenPresenter _presenter = null!;

    [Authored] public required StreetView Street { get; init; }
    [Authored] public required Label Number { get; init; }
    [Authored] public required Label Title { get; init; }
    [Authored] public required Label Progress { get; init; }

    /// <summary>One for each race, lime when it is won.</summary>
    [Authored] public required Image Mark { get; init; }
    [Authored] public required ScrollView Scroll { get; init; }
    [Authored] public required RaceTileView Tile { get; init; }
    [Authored] public required RaceDetailedDataView Details { get; init; }

    public string? CurrentlySelectedRaceName => _presenter?.Model.CurrentlySelectedRace?.Name;

    public void Init(CampaignRacesScreenPresenter presenter) => _presenter = presenter;

    public override void Repaint(CampaignRacesScreenModel model)
    {
        if (model.CurrentlySelectedChapter is not { } chapter) return;
        ShowRaces(model);
        Title.Localize(chapter.TitleId);
        Number.Text = chapter.Order.ToString("00", CultureInfo.InvariantCulture);
        Street.Show(chapter, model.Offset);
        Progress.Text = CampaignTexts.WritePercent(model.ProgressPercent);
        _marks.Rebuild(model.Races, Mark, static (mark, race, _) => mark.OwnColor = race.Passed ? Style.Go : Style.Track);
    }

    private void ShowRaces(CampaignRacesScreenModel model)
    {
        if (model.SelectedTile is not { } selected) return;
        Details.Init(selected, _presenter.OnClickRace);
        Details.Race.IsInteractable = !model.IsStarting;
        _tiles.Rebuild(model.Races, Tile, (tile, race, index) =>
        {
            tile.Setup(race, selected: race == selected, _presenter.OnSelect);
            tile.Cup.Enabled = index == model.Races.Count - 1;
        });
        if (!model.JustOpened || !Object.ActiveSelf) return; // a list that is hidden has no places yet
        model.JustOpened = false;
        Scroll.Show(_tiles[model.Races.ToList().IndexOf(selected)].Rect);
    }
}
