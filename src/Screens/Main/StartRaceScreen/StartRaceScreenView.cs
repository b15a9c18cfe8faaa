using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class StartRaceScreenView : ScreenView<StartRaceScreenModel>
{
    private readonly UIPool<RaceModelView> _cards = new();
    private Action<RaceModeBalance> _onClickRace = null!;

    [Authored] public required Button ChangeCar { get; init; }
    [Authored] public required CampaignModeCard Campaign { get; init; }
    [Authored] public required RaceModelView CardTemplate { get; init; }

    public Button FirstCard => Campaign.Button;

    public void Init(StartRaceScreenPresenter presenter)
    {
        ChangeCar.SetAction(StartRaceScreenPresenter.OnChangeCar);
        _onClickRace = presenter.OnClickRace;
        CardTemplate.Object.SetActive(false);
    }

    /// <summary>The first mode is the one that goes on with the story.</summary>
    public override void Repaint(StartRaceScreenModel model)
    {
        Campaign.Object.SetActive(model.RaceModes is not []);
        if (model.RaceModes is [var first, ..]) Campaign.Setup(first, _onClickRace);
        _cards.Rebuild(model.RaceModes.Skip(1), CardTemplate, (card, mode, _) => card.Setup(mode, _onClickRace));
    }

    [Address("Screens/StartRaceScreen")]
    private static SceneObject Template()
    {
        Button change = new() { Icon = Icon.Swap };
        CampaignModeCard campaign = new();
        RaceModelView card = new();
        return Motion.Screen(new("StartRace")
        {
            new StartRaceScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } },
            new StartRaceCamera { FreeLookObjectName = SceneLoader.HomeSceneName },
            new StartRaceScreenView { ChangeCar = change, Campaign = campaign, CardTemplate = card },
            NightVeils.Build(left: 0, leftWidth: 0, right: .8f, rightWidth: 1060, top: .8f, topHeight: 260, bottom: .7f, bottomHeight: 220),
            new DrivenCarPanel().Build(Place.OnScreen(64, 144, 436, 136)),
            campaign.Build(Place.OnScreen(968, 144, 888, 392)),
            new SceneObject("modes") { Place.OnScreen(968, 552, 888, 464), new Grid { CellSize = new(436, 144), Columns = 2, Spacing = 16, RowSpacing = 16 }, card.Build() },
            new SceneObject("change car") { Place.OnScreen(74, 928, 360, 88), change, new Localized("lbl_quick_change") },
            new TopWidget().Build("lbl_quick_race"),
        });
    }
}
