using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lists all race modes, the campaign first.</summary>
public sealed class StartRaceScreen : ScreenPresenter<StartRaceScreen, StartRaceScreenModel, StartRaceScreenView, StartRaceScreenPresenter>
{
    protected override bool WaitsForPictures => true;

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.FirstCard);
    }

    [Address("Screens/StartRaceScreen")]
    private static SceneObject Template() => new StartRaceScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }.Build(new StartRaceScreenView());
}

public sealed class StartRaceScreenModel
{
    public CarStateObject? CurrentCar { get; set; }
    public IReadOnlyList<RaceModeModel> RaceModes { get; set; } = [];
}

public sealed class StartRaceScreenPresenter : Presenter<StartRaceScreenModel>
{
    public override Task UpdateModel()
    {
        var player = Services.User;
        Model.CurrentCar = player.CurrentCar;
        Model.RaceModes =
        [
            .. (player.GameContext?.GameBalance.RaceModes ?? []).Where(static mode => !mode.IsInvisible)
                .Select(mode => new RaceModeModel(mode, player.CurrentCarBalance, player.HasUnlock(mode.UnlockRequired))),
        ];
        return Task.CompletedTask;
    }

    public static void OnChangeCar() => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName).Forget();

    public void OnClickRace(RaceModeBalance mode)
    {
        if (!Services.User.HasUnlock(mode.UnlockRequired))
        {
            Unlocks.Explain(mode.UnlockRequired, InfoPopup.Open);
            return;
        }
        switch (mode.Mode)
        {
            case RaceMode.Trial:
                if (Services.User.CurrentCar is { } car && UIRaceHelper.CanStartRaceForCar(car.State)) Services.Races.RunRace(mode).Forget();
                break;
            case RaceMode.Campaign:
                ContinueCampaign().Forget();
                break;
            case RaceMode.PvP:
                PvpStartScreen.Open().Forget();
                break;
            case RaceMode.Tournament:
                ComingSoonScreen.Open().Forget();
                break;
            case RaceMode.PvPAnte:
                PvpDuelsStartScreen.Open().Forget();
                break;
            case RaceMode.Divisions:
                DivisionsTierScreen.Open().Forget();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(mode), mode.Mode, "This race mode cannot be started from this screen.");
        }
    }

    /// <summary>Opens the next race directly, with its chapter and class on the way back. Without a car for it, opens the classes, which offer one.</summary>
    private static async Task ContinueCampaign()
    {
        if (CampaignOverview.OfPlayer.NextRace?.CampaignChapter is not { } chapter || !CampaignClassesScreenPresenter.IsDriven(chapter.CampaignClass.AllowedCarClass))
        {
            await CampaignClassesScreen.Open();
            return;
        }
        await CampaignRacesScreen.Open(chapter);
        if (Screens.CurrentScreen is not CampaignRacesScreen) return;
        CampaignChaptersScreen.GetPresenter().Setup(chapter.CampaignClass);
        Screens.InsertBelowTop<CampaignClassesScreen>();
        Screens.InsertBelowTop<CampaignChaptersScreen>();
    }
}

public sealed class StartRaceScreenView : ScreenView<StartRaceScreenModel, StartRaceScreenPresenter>
{
    private readonly UIPool<RaceModelView> _cards = new();
    private readonly Button _changeCar = new() { Icon = Icon.Swap };
    private readonly CampaignModeCard _campaign = new();

    public Button FirstCard => _campaign.Button;

    protected override SceneObject Build() => Motion.Screen(new("StartRace")
    {
        new StartRaceCamera { FreeLookObjectName = SceneLoader.HomeSceneName }, this,
        ScreenVignette.Build(left: 0, leftWidth: 0, right: .8f, rightWidth: 1060, top: .8f, topHeight: 260, bottom: .7f, bottomHeight: 220),
        new DrivenCarPanel().Build(Place.Left(144, 136)),
        _campaign.Build(Place.RightHalf(144, 392)),
        new SceneObject("modes")
        {
            Place.RightHalf(552, 464), new Grid { CellSize = new(436, 144), Columns = 2, Spacing = 16, RowSpacing = 16 },
            _cards.First(static () => new RaceModelView().Build()),
        },
        new SceneObject("change car") { Place.OnScreen(74, 928, 360, 88), _changeCar.AddClick(StartRaceScreenPresenter.OnChangeCar), new Localized("lbl_quick_change") },
        new TopWidget().Build("lbl_quick_race"),
    });

    /// <summary>The first mode is the campaign, which has a card of its own.</summary>
    public override void Repaint(StartRaceScreenModel model)
    {
        _campaign.Object.SetActive(model.RaceModes is not []);
        if (model.RaceModes is [var first, ..]) _campaign.Setup(first, Presenter.OnClickRace);
        _cards.Rebuild(model.RaceModes.Skip(1), (card, mode, _) => card.Setup(mode, Presenter.OnClickRace));
    }
}
