using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CampaignClassesScreenView : ScreenView<CampaignClassesScreenModel, CampaignClassesScreenPresenter>
{
    private readonly UIPool<ClassTileView> _tiles = new();
    private Control? _first;

    private readonly Button _changeCar = new() { Icon = Icon.Swap };

    /// <summary>What leads to the next race.</summary>
    public Control First => _first ?? _changeCar;

    protected override SceneObject Build() => Motion.Screen(new("Campaign")
    {
        new InTheNight(),
        this,
        new DrivenCarPanel().Build(Place.OnScreen(64, 144, 436, 136)),
        new SceneObject("change car") { Place.OnScreen(526, 168, 376, 88), _changeCar.AddClick(Presenter.OnChangeCar), new Localized("lbl_quick_change") },
        ScrollStrip.Build(Place.OnScreen(64, 296, 1792, ClassTileView.Height), spacing: 18, out _, _tiles.First(static () => new ClassTileView().Build())),
        new TopWidget().Build("mode_campaign"),
    });

    public override void Repaint(CampaignClassesScreenModel model)
    {
        _first = null;
        _changeCar.Role = model.WantedCarClass is not null ? Style.Primary : Style.Secondary;
        _tiles.Rebuild(model.Classes, (tile, shown, index) =>
        {
            tile.Setup(shown, index > 0 ? model.Classes[index - 1].Balance.AllowedCarClass.TitleId : null);
            tile.Button.SetAction(() => Press(tile, shown));
            if (tile.Go.Object.ActiveSelf) _first = tile.Button;
        });
    }

    private void Press(ClassTileView tile, CampaignClassTileModel shown)
    {
        UIClickHelper.NotifyTileClicked(tile.Object, shown.Locked || shown.NotAvailable);
        Presenter.OnSelect(shown);
    }
}
