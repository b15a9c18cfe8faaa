using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CampaignClassesScreenView : ScreenView<CampaignClassesScreenModel>
{
    private readonly UIPool<ClassTileView> _tiles = new();
    private CampaignClassesScreenPresenter _presenter = null!;
    private Control? _first;

    [Authored] public required Button ChangeCar { get; init; }
    [Authored] public required ClassTileView Tile { get; init; }

    /// <summary>What leads to the next race.</summary>
    public Control First => _first ?? ChangeCar;

    public void Init(CampaignClassesScreenPresenter presenter)
    {
        _presenter = presenter;
        ChangeCar.AddClick(presenter.OnChangeCar);
    }

    public override void Repaint(CampaignClassesScreenModel model)
    {
        _first = null;
        ChangeCar.Role = model.WantedCarClass is not null ? Style.Primary : Style.Secondary;
        _tiles.Rebuild(model.Classes, Tile, (tile, shown, index) =>
        {
            tile.Setup(shown, index > 0 ? model.Classes[index - 1].Balance.AllowedCarClass.TitleId : null);
            tile.Button.SetAction(() => Press(tile, shown));
            if (tile.Go.Object.ActiveSelf) _first = tile.Button;
        });
    }

    private void Press(ClassTileView tile, CampaignClassTileModel shown)
    {
        UIClickHelper.NotifyTileClicked(tile.Object, shown.Locked || shown.NotAvailable);
        _presenter.OnSelect(shown);
    }
}
