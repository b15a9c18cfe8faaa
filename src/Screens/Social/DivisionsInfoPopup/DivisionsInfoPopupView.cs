using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DivisionsInfoPopupView : ScreenView<DivisionsInfoPopupModel>
{
    private readonly UIPool<DivisionsInfoElementView> _divisionInfoElements = new();
    private readonly UIPool<DivisionsInfoLevelElementView> _divisionInfoLevelElements = new();
    private DivisionsInfoPopupPresenter _presenter = null!;

    [Authored] public required Button Close { get; init; }
    [Authored] public required DivisionsInfoElementView Element { get; init; }
    [Authored] public required Label Levels { get; init; }
    [Authored] public required DivisionsInfoLevelElementView LevelElement { get; init; }
    [Authored] public required SubdivisionProgressWidget Progress { get; init; }
    [Authored] public required SubdivisionRewardInfoView Reward { get; init; }

    /// <summary>The rank that is looked at.</summary>
    public Control First { get; private set; } = null!;

    public void Init(DivisionsInfoPopupPresenter presenter)
    {
        _presenter = presenter;
        First = Close;
        Close.SetAction(presenter.OnClosePopup);
        Reward.Init(presenter.OpenDivisionsPromotionRewardInfo);
    }

    public override void Repaint(DivisionsInfoPopupModel model)
    {
        if (model is not { SubdivisionBalance: { } subdivision, CarClass: { } carClass }) return;
        Reward.Repaint(model.IsFinalDivision, model.LeaderBoardList, subdivision, carClass);
        Progress.Setup(carClass);
        Progress.Object.SetActive(!model.IsFinalDivision);
        Levels.Localize("lbl_divisions_levels", subdivision.SubdivisionRank.RankTitle.Localize());
        _divisionInfoLevelElements.Rebuild(model.DivisionsInfoLevelElements, LevelElement, static (row, level, _) => row.Repaint(level));
        _divisionInfoElements.Rebuild(model.DivisionsInfoElements, Element, (tile, rank, _) =>
        {
            var isChosen = rank.SubdivisionBalance.SubdivisionRank.RankTier == subdivision.SubdivisionRank.RankTier;
            tile.Repaint(rank, isChosen);
            tile.Button.SetAction(() => _presenter.OnDivisionInfoClicked(rank.SubdivisionBalance));
            if (isChosen) First = tile.Button;
        });
    }
}
