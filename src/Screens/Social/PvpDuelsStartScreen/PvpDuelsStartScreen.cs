using Balance.Assets;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Items;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The start screen of a duel for stakes: the entry stake, and the conditions of the race.</summary>
public sealed class PvpDuelsStartScreen
    : ScreenPresenter<PvpDuelsStartScreen, PvpDuelsStartScreenModel, PvpDuelsStartScreenView, PvpDuelsStartScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.StartButton);
    }

    [Address("Screens/PvpDuelsStartScreen")]
    private static SceneObject Template() => new PvpDuelsStartScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new PvpDuelsStartScreenView());
}

public sealed class PvpDuelsStartScreenModel
{
    /// <summary>Null for a player without a car.</summary>
    public CarStateObject? Car { get; set; }
    public Distance Distance { get; set; }
    public ItemAmount RacePrice { get; set; } = ItemAmount.None;
    public IReadOnlyList<RaceSettingsItemModel> RaceSettings { get; set; } = [];
}

/// <summary>A condition of the race; both are localization keys.</summary>
public readonly record struct RaceSettingsItemModel(string ParameterNameKey, string ValueKey);

public sealed class PvpDuelsStartScreenPresenter : Presenter<PvpDuelsStartScreenModel>
{
    public override Task UpdateModel()
    {
        (Model.Car, Model.Distance) = (Services.User.CurrentCar, Distance.Distance14);
        Model.RacePrice = Services.User.GameContext?.GameBalance.Stakes?.EntryStake ?? ItemAmount.None;
        Model.RaceSettings = [new("lbl_testdrive_burnout", "lbl_on_btn"), new("lbl_testdrive_rain", "lbl_off_btn")];
        return Task.CompletedTask;
    }

    public void OnStartRace()
    {
        // Checks the current car, which may have changed since the screen was painted.
        if (Services.User.CurrentCar is not { } car || !UIRaceHelper.CanStartRaceForCar(car.State)) return;
        var price = Model.RacePrice;
        if (price.Item is { } item && Services.User.Inventory!.GetAmount(item) < price.Amount) InfoPopup.Open("You don't have enough currency");
        else PvpDuelsMatchingScreen.OpenMatching().Forget();
    }

    public void OnChangeCar() => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName).Forget();
    public void OnOpenLeaderboard() => PvpDuelsLeaderboardScreen.Open().Forget();
}

public sealed class PvpDuelsStartScreenView : ScreenView<PvpDuelsStartScreenModel, PvpDuelsStartScreenPresenter>
{
    private readonly UIPool<RaceSettingItemView> _raceSettings = new();
    private readonly CarDescriptionView _carView = new();
    private readonly UIPrice _racePrice = new();
    private readonly Label _distanceText = new() { Role = Style.Headline, Fit = TextFit.Shrink };
    private readonly GarageTile _changeCarButton = new(), _leaderboardButton = new();

    public Button StartButton { get; } = new() { Role = Style.Primary, RestsAtFirst = true };

    protected override SceneObject Build() => Motion.Screen(new("DuelForStakes")
    {
        new GarageFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName }, this,
        ScreenVignette.Build(), _carView.Build(Place.Left(144, 488)),
        new SceneObject("race")
        {
            Place.Right(144, 252), new Panel(), DuelStartPieces.Caption("lbl_duel_race"),
            new SceneObject("distance") { Place.At(28, 54, 380, 84), _distanceText },
            new SceneObject("line") { Place.At(28, 146, 380, 1.5f), new Image { Color = Style.Track } },
            new SceneObject("settings") { Place.At(28, 156, 380, 80), new Column { Stretches = true }, _raceSettings.First(static () => new RaceSettingItemView().Build()) },
        },
        new SceneObject("stake")
        {
            Place.Right(412, 220), new Panel(), DuelStartPieces.Caption("lbl_duel_stake"), _racePrice.Build(Place.At(28, 58, 380, 60), Style.Figure),
            new SceneObject("text")
            {
                Place.At(28, 128, 380, 76),
                new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft, Fit = TextFit.Shrink },
                new Localized("lbl_duel_stake_desc"),
            },
        },
        DuelStartPieces.Tile(64, Icon.Swap, "lbl_quick_change", _changeCarButton), DuelStartPieces.Tile(290, Icon.Trophy, "lbl_leaderboard", _leaderboardButton),
        new SceneObject("duel") { Place.MainButton, StartButton.AddClick(Presenter.OnStartRace), new Localized("lbl_duel_btn") },
        new TopWidget().Build("mode_stakes"),
    });

    protected override void OnWake()
    {
        _changeCarButton.Button.AddClick(Presenter.OnChangeCar);
        _leaderboardButton.Button.AddClick(Presenter.OnOpenLeaderboard);
    }

    public override void Repaint(PvpDuelsStartScreenModel model)
    {
        _carView.Object.SetActive(model.Car is not null);
        StartButton.Object.SetActive(model.Car is not null);
        if (model.Car is not null) _carView.Repaint(model.Car);
        RepaintRaceSettings(model);
        _racePrice.Display(model.RacePrice.Item, model.RacePrice.Amount);
        (StartButton.EndIcon, StartButton.EndText) = (model.RacePrice.Item?.Icon.Load<Sprite>(), Amounts.Format(model.RacePrice.Amount));
    }

    private void RepaintRaceSettings(PvpDuelsStartScreenModel model)
    {
        _distanceText.Text = DistanceToTextSo.Default.ConvertDistanceToText(model.Distance);
        _raceSettings.Rebuild(model.RaceSettings, static (row, setting, _) => row.Repaint(setting));
    }
}
