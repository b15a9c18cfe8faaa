using QVX.SerializationData.Balance.Impl;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DivisionsTierScreenView : ScreenView<DivisionsTierScreenModel, DivisionsTierScreenPresenter>
{
    private readonly UIPool<ClassTileView> _tiles = new();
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
        ScrollStrip.Build(Place.OnScreen(64, 296, 1792, ClassTileView.Height), spacing: 18, out _, _tiles.First(static () => new ClassTileView().Build())),
        new TopWidget().Build("lbl_divisions_mode"),
    });

    public override void Repaint(DivisionsTierScreenModel model)
    {
        _seasonName.Localize("lbl_divisions_season", model.SeasonNumber);
        _timer.Object.SetActive(model.SeasonEnd is not null);
        _timer.Show(model.SeasonEnd ?? default);
        _first = null;
        _tiles.Rebuild(model.Classes, (tile, shown, _) => Show(tile, shown, model));
    }

    private void Show(ClassTileView tile, CampaignClassTileModel shown, DivisionsTierScreenModel model)
    {
        var carClass = shown.Balance.AllowedCarClass;
        var (isActive, isDriven) = (model.DivisionSeasonBalance?.ActiveCarClasses.Contains(carClass) == true, CampaignClassesScreenPresenter.IsDriven(carClass));
        tile.Paint(shown.Balance, isLocked: !isActive, canGo: isActive && isDriven);
        tile.Go.Localize("lbl_go_on_btn");
        tile.Button.SetAction(!isActive ? Presenter.OnShowInfoPopup : isDriven ? Presenter.OpenTier : () => InfoPopup.Open("lbl_choosecartoplay", carClass.TitleId));
        if (!isActive) tile.Line.Localize("lbl_coming_soon");
        else if (!isDriven) tile.Line.Localize("lbl_choosecartoplay", carClass.TitleId);
        else
        {
            _first = tile.Button;
            ShowRank(tile.Line, new SubdivisionNameModel(), carClass);
        }
    }

    private static void ShowRank(Label line, SubdivisionNameModel name, CarClassBalance carClass)
    {
        if (ClientDivisionsHelper.GetActiveSubdivision(carClass) is not { } subdivision)
        {
            line.Localize("");
            return;
        }
        name.Set(subdivision);
        line.Localize("lbl_divisions_rank", name.Rank, subdivision.SubdivisionRank.RankLevel);
        line.OwnColor = name.Color;
    }
}
