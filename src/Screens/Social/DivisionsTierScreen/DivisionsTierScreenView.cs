using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DivisionsTierScreenView : ScreenView<DivisionsTierScreenModel, DivisionsTierScreenPresenter>
{
    private readonly UIPool<DivisionTierTileView> _tiles = new();
    private Control? _first;

    private readonly Label _seasonName = new() { Role = Style.Figure, Fit = TextFit.Shrink };
    private readonly Countdown _timer = new();
    private readonly Button _info = new() { Role = Style.Tool, Icon = Icon.Info };

    /// <summary>The class that the player drives.</summary>
    public Control First => _first ?? _info;

    protected override SceneObject Build() => Motion.Screen(new("DivisionTiers")
    {
        new InTheNight(),
        this,
        new DrivenCarPanel().Build(Place.OnScreen(64, 144, 436, 136)),
        new SceneObject("season")
        {
            Place.OnScreen(516, 144, 1340, 136), new Panel(),
            new SceneObject("medal") { Place.At(28, 40, 56, 56), new Image { Sprite = Icon.Medal } },
            new SceneObject("caption") { Place.At(108, 22, 500, 24), new Label { Role = Style.PanelCaption, Color = Style.SecondText }, new Localized("lbl_divisions_mode") },
            new SceneObject("name") { Place.At(108, 50, 700, 56), _seasonName, new Localized() },
            new SceneObject("until") { Place.At(820, 22, 400, 24), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.MiddleRight }, new Localized("lbl_divisions_ends") },
            _timer.Build(Place.At(820, 50, 400, 56), Style.Figure),
            new SceneObject("info") { Place.At(1248, 36, 64, 64), _info.AddClick(Presenter.OnInfoButtonClicked) },
        },
        ScrollStrip.Build(Place.OnScreen(64, 296, 1792, DivisionTierTileView.Height), spacing: 18, out _, _tiles.First(static () => new DivisionTierTileView().Build())),
        new TopWidget().Build("lbl_divisions_mode"),
    });

    public override void Repaint(DivisionsTierScreenModel model)
    {
        _seasonName.Localize("lbl_divisions_season", model.SeasonNumber);
        _timer.Object.SetActive(model.SeasonEnd is not null);
        _timer.Show(model.SeasonEnd ?? default);
        _first = null;
        _tiles.Rebuild(model.Classes, (tile, shown, _) =>
        {
            tile.Setup(Presenter, shown.Balance, model.DivisionSeasonBalance);
            if (tile.LeadsOn) _first = tile.Button;
        });
    }
}
