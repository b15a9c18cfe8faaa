using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DivisionsInfoPopupView : ScreenView<DivisionsInfoPopupModel, DivisionsInfoPopupPresenter>
{
    private readonly UIPool<DivisionsInfoElementView> _ranks = new();
    private readonly UIPool<DivisionsInfoLevelElementView> _levels = new();
    private readonly Label _levelsOf = new() { Role = Style.Caption, Color = Style.SecondText };
    private readonly SubdivisionProgressWidget _progress = new();
    private readonly SubdivisionRewardInfoView _reward = new();

    /// <summary>The rank that is looked at.</summary>
    private Control? _first;

    protected override SceneObject Build()
    {
        _reward.Init(Presenter.OpenDivisionsPromotionRewardInfo);
        var progress = new SubdivisionProgressView().BuildLine(Place.Size(height: 30));
        progress.Add(_progress);
        return PopupFrame.Build(
            new("DivisionsInfo") { this }, width: 1344,
            PopupFrame.Head("lbl_divisions_mode", Presenter.OnClosePopup),
            ScrollStrip.Build(Place.Size(height: DivisionsInfoElementView.Height), spacing: 17, out _, _ranks.First(() => new DivisionsInfoElementView().Build(Presenter.OnDivisionInfoClicked))),
            new SceneObject("levels") { Place.Size(height: 24), _levelsOf, new Localized() },
            ScrollStrip.Build(Place.Size(height: 84), spacing: 16, out _, _levels.First(static () => new DivisionsInfoLevelElementView().Build())),
            progress, _reward.Build(Place.Size(height: 96)));
    }

    public override void Repaint(DivisionsInfoPopupModel model)
    {
        if (model is not { SubdivisionBalance: { } subdivision, CarClass: { } carClass }) return;
        _reward.Repaint(model.IsFinalDivision, model.LeaderBoardList, subdivision, carClass);
        _progress.Setup(carClass);
        _progress.Object.SetActive(!model.IsFinalDivision);
        _levelsOf.Localize("lbl_divisions_levels", subdivision.SubdivisionRank.RankTitle.Localize());
        _levels.Rebuild(model.DivisionsInfoLevelElements, static (row, level, _) => row.Repaint(level));
        _ranks.Rebuild(model.DivisionsInfoElements, (tile, rank, _) =>
        {
            var isChosen = rank.SubdivisionBalance.SubdivisionRank.RankTier == subdivision.SubdivisionRank.RankTier;
            tile.Repaint(rank, isChosen);
            if (isChosen) _first = tile.Button;
        });
    }

    protected override void OnEnable() => Interface.Current.Select(_first);
}
