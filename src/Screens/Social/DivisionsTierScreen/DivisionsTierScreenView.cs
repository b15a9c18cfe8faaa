using QVX.SerializationData.Balance.Impl;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DivisionsTierScreenView : ScreenView<DivisionsTierScreenModel>
{
    private readonly UIPool<ClassTileView> _tiles = new();
    private DivisionsTierScreenPresenter _presenter = null!;
    private Control? _first;

    [Authored] public required Label SeasonName { get; init; }
    [Authored] public required Countdown Timer { get; init; }
    [Authored] public required Button Info { get; init; }
    [Authored] public required ClassTileView Tile { get; init; }

    /// <summary>The class that the player drives.</summary>
    public Control First => _first ?? Info;

    public void Init(DivisionsTierScreenPresenter presenter)
    {
        _presenter = presenter;
        Info.SetAction(presenter.OnInfoButtonClicked);
    }

    public override void Repaint(DivisionsTierScreenModel model)
    {
        SeasonName.Localize("lbl_divisions_season", model.SeasonNumber);
        Timer.Object.SetActive(model.SeasonEnd is not null);
        Timer.Show(model.SeasonEnd ?? default);
        _first = null;
        _tiles.Rebuild(model.Classes, Tile, (tile, shown, _) => Show(tile, shown, model));
    }

    private void Show(ClassTileView tile, CampaignClassTileModel shown, DivisionsTierScreenModel model)
    {
        var carClass = shown.Balance.AllowedCarClass;
        var (isActive, isDriven) = (model.DivisionSeasonBalance?.ActiveCarClasses.Contains(carClass) == true, CampaignClassesScreenPresenter.IsDriven(carClass));
        tile.Paint(shown.Balance, isLocked: !isActive, canGo: isActive && isDriven);
        tile.Go.Localize("lbl_go_on_btn");
        tile.Button.SetAction(!isActive ? _presenter.OnShowInfoPopup : isDriven ? _presenter.OpenTier : () => InfoPopup.Open("lbl_choosecartoplay", carClass.TitleId));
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
