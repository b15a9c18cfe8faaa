using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class StartRaceScreenView : ScreenView<StartRaceScreenModel, StartRaceScreenPresenter>
{
    private readonly UIPool<RaceModelView> _cards = new();
    private readonly Button _changeCar = new() { Icon = Icon.Swap };
    private readonly CampaignModeCard _campaign = new();

    public Button FirstCard => _campaign.Button;

    protected override SceneObject Build() => Motion.Screen(new("StartRace")
    {
        new StartRaceCamera { FreeLookObjectName = SceneLoader.HomeSceneName }, this,
        NightVeils.Build(left: 0, leftWidth: 0, right: .8f, rightWidth: 1060, top: .8f, topHeight: 260, bottom: .7f, bottomHeight: 220),
        new DrivenCarPanel().Build(Place.OnScreen(64, 144, 436, 136)),
        _campaign.Build(Place.OnScreen(968, 144, 888, 392)),
        new SceneObject("modes") { Place.OnScreen(968, 552, 888, 464), new Grid { CellSize = new(436, 144), Columns = 2, Spacing = 16, RowSpacing = 16 }, _cards.First(static () => new RaceModelView().Build()) },
        new SceneObject("change car") { Place.OnScreen(74, 928, 360, 88), _changeCar.AddClick(StartRaceScreenPresenter.OnChangeCar), new Localized("lbl_quick_change") },
        new TopWidget().Build("lbl_quick_race"),
    });

    /// <summary>The first mode is the one that goes on with the story.</summary>
    public override void Repaint(StartRaceScreenModel model)
    {
        _campaign.Object.SetActive(model.RaceModes is not []);
        if (model.RaceModes is [var first, ..]) _campaign.Setup(first, Presenter.OnClickRace);
        _cards.Rebuild(model.RaceModes.Skip(1), (card, mode, _) => card.Setup(mode, Presenter.OnClickRace));
    }
}
