using System.Globalization;
using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CampaignRacesScreenView : ScreenView<CampaignRacesScreenModel, CampaignRacesScreenPresenter>
{
    private readonly UIPool<RaceTileView> _tiles = new();

    /// <summary>One for each race, lime when it is won.</summary>
    private readonly UIPool<Image> _marks = new();
    private readonly Label _number = new() { Role = Style.Headline, Color = Style.SecondText }, _title = new() { Role = Style.Headline, Fit = TextFit.Shrink };
    private readonly Label _progress = new() { Role = Style.SmallAmount };
    private ScrollView _scroll = null!;

    public StreetView Street { get; } = new();
    public RaceDetailedDataView Details { get; } = new();
    public string? CurrentlySelectedRaceName => Presenter?.Model.CurrentlySelectedRace?.Name;

    protected override SceneObject Build()
    {
        var strip = ScrollStrip.Build(Place.BesideRight(864, RaceTileView.Height), spacing: 16, out _, _tiles.First(static () => new RaceTileView().Build()));
        _scroll = strip.Get<ScrollView>()!;
        return Motion.Screen(new("Races")
        {
            new DarkBackground(),
            this,
            Street.Build(),
            new DrivenCarPanel().Build(Place.Left(144, 136)),
            new SceneObject("chapter")
            {
                Place.OnScreen(532, 144, 860, 120),
                new SceneObject("number") { Place.At(0, 6, 84, 72), _number }, new SceneObject("title") { Place.At(92, 6, 768, 72), _title, new Localized() },
                new SceneObject("progress")
                {
                    Place.At(2, 84, 858, 36), new Row { Spacing = 8 },
                    new SceneObject("marks") { Place.Size(height: 12), new Row { Spacing = 8 }, _marks.First(static () => new("mark") { Place.Size(64, 12), new Image { IsSlanted = true, Radius = 2 } }) },
                    new SceneObject("share") { Place.Size(120, 36), new SceneObject("text") { Place.Fill(left: 16), _progress } },
                },
            },
            strip,
            Details.Build(Place.Right(144, 872).StretchDown()),
            new TopWidget().Build("mode_campaign"),
        });
    }

    public override void Repaint(CampaignRacesScreenModel model)
    {
        if (model.CurrentlySelectedChapter is not { } chapter) return;
        ShowRaces(model);
        _title.Localize(chapter.TitleId);
        _number.Text = chapter.Order.ToString("00", CultureInfo.InvariantCulture);
        Street.Show(chapter, model.Offset);
        _progress.Text = Amounts.FormatPercent(MathF.Round(model.ProgressPercent));
        _marks.Rebuild(model.Races, static (mark, race, _) => mark.OwnColor = race.Passed ? Style.Go : Style.Track);
    }

    private void ShowRaces(CampaignRacesScreenModel model)
    {
        if (model.SelectedTile is not { } selected) return;
        Details.Init(selected, Presenter.OnClickRace);
        Details.Race.IsInteractable = !model.IsStarting;
        _tiles.Rebuild(model.Races, (tile, race, index) =>
        {
            tile.Setup(race, selected: race == selected, Presenter.OnSelect);
            tile.Cup.Enabled = index == model.Races.Count - 1;
        });
        if (!model.JustOpened || !Object.ActiveSelf) return; // a hidden list has no layout yet
        model.JustOpened = false;
        _scroll.Show(_tiles[model.Races.ToList().IndexOf(selected)].Rect);
    }
}
