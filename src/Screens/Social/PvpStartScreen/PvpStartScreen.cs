using Balance.Assets;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The start screen of a duel: its track, its reward and the player's car.</summary>
public sealed class PvpStartScreen : ScreenPresenter<PvpStartScreen, PvpStartScreenModel, PvpStartScreenView, PvpStartScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.StartButton);
    }

    [Address("Screens/PvpStartScreen")]
    private static SceneObject Template() => new PvpStartScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new PvpStartScreenView());
}

public sealed class PvpStartScreenModel
{
    /// <summary>Null for a player without a car.</summary>
    public CarStateObject? Car { get; set; }
    public RaceModeModel? Race { get; set; }
    public CurrentTrackInRotationModel? CurrentTrack { get; set; }
    public RewardBalance? Reward { get; set; }
}

public sealed class PvpStartScreenPresenter : Presenter<PvpStartScreenModel>
{
    public override Task UpdateModel()
    {
        Model.Car = Services.User.CurrentCar;
        if (Services.User.GameContext is not { } player || Model.Car is not { State.Balance: var car }) return Task.CompletedTask;
        Model.Race = new(player.GameBalance.GetRaceByMode(RaceMode.PvP), car, isUnlocked: true);
        Model.Race.Update();
        (Model.CurrentTrack, Model.Reward) = (new(), car.ClassRarityParams.PvpConfig?.WinReward);
        return Task.CompletedTask;
    }

    public void OnStartRace()
    {
        if (Services.User.CurrentCar is not { } car || !UIRaceHelper.CanStartRaceForCar(car.State)) return;
        Model.Race!.Update();
        if (!Model.Race.IsNotEnoughTicket) PvpMatchingScreen.OpenMatching().Forget();
    }

    public void OnChangeCar() => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName).Forget();
    public void OnOpenLeaderboard() => PvpDuelsLeaderboardScreen.Open().Forget();
}

public sealed class PvpStartScreenView : ScreenView<PvpStartScreenModel, PvpStartScreenPresenter>
{
    private CurrentTrackInRotationModel? _currentTrack;
    private readonly CarDescriptionView _carView = new();
    private SceneObject _track = null!;
    private readonly Label _currentTrackDistance = new() { Role = Style.Headline, Fit = TextFit.Shrink };
    private readonly Label _currentTrackTitle = new() { Role = Style.TileTitle, Fit = TextFit.Shrink };
    private readonly Countdown _trackChangeTimer = new();
    private readonly RewardLine _rewardsView = new();
    private readonly GarageTile _changeCarButton = new(), _leaderboardButton = new();

    public Button StartButton { get; } = new() { Role = Style.Primary, RestsAtFirst = true };

    protected override SceneObject Build()
    {
        _track = new SceneObject("track")
        {
            Place.Right(144, 316), new Panel(), DuelStartPieces.Caption("lbl_duel_strip"),
            new SceneObject("distance") { Place.At(28, 56, 380, 84), _currentTrackDistance }, new SceneObject("title") { Place.At(28, 142, 380, 44), _currentTrackTitle, new Localized() },
            new SceneObject("line") { Place.At(28, 220, 380, 1.5f), new Image { Color = Style.Track } },
            new SceneObject("clock") { Place.At(28, 248, 28, 28), new Image { Sprite = Icon.Clock, Color = Style.SecondText } },
            new SceneObject("next")
            {
                Place.At(72, 240, 200, 44), new Label { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink },
                new Localized("lbl_duel_next_strip"),
            },
            _trackChangeTimer.Build(Place.At(278, 240, 130, 44), Style.SmallAmount),
        };
        return Motion.Screen(new("Duel")
        {
            new GarageFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName }, this,
            ScreenVignette.Build(), _carView.Build(Place.Left(144, 488)), _track,
            new SceneObject("reward")
            {
                Place.Right(476, 156), new Panel(), DuelStartPieces.Caption("lbl_duel_reward"),
                _rewardsView.Build(Place.At(28, 66, 380, 64), Style.Figure),
            },
            DuelStartPieces.Tile(64, Icon.Swap, "lbl_quick_change", _changeCarButton), DuelStartPieces.Tile(290, Icon.Trophy, "lbl_leaderboard", _leaderboardButton),
            new SceneObject("race") { Place.MainButton, StartButton.AddClick(Presenter.OnStartRace), new Localized("lbl_quick_race") },
            new TopWidget { TicketName = "ticket_duel" }.Build("lbl_duel_btn"),
        });
    }

    protected override void OnWake()
    {
        _changeCarButton.Button.AddClick(Presenter.OnChangeCar);
        _leaderboardButton.Button.AddClick(Presenter.OnOpenLeaderboard);
        _trackChangeTimer.Finished += OnTrackChange;
    }

    public override void Repaint(PvpStartScreenModel model)
    {
        _carView.Object.SetActive(model.Car is not null);
        StartButton.Object.SetActive(model.Car is not null);
        _track.SetActive(model.CurrentTrack is not null);
        if (model is not { Car: { } car, Race: { } race, CurrentTrack: { } track }) return;

        _carView.Repaint(car);
        _currentTrack = track;
        RepaintCurrentTrack(track);
        _rewardsView.Show(model.Reward);
        RepaintTicketCost(race);
    }

    /// <summary>Shows the next track; nothing else has changed.</summary>
    private void OnTrackChange()
    {
        _currentTrack!.Update();
        RepaintCurrentTrack(_currentTrack);
    }

    private void RepaintCurrentTrack(CurrentTrackInRotationModel track)
    {
        _currentTrackDistance.Text = DistanceToTextSo.Default.ConvertDistanceToText(track.Distance);
        _currentTrackTitle.Localize(track.TrackTitle);
        _trackChangeTimer.Show(track.End);
    }

    private void RepaintTicketCost(RaceModeModel race)
    {
        StartButton.IsInteractable = !race.IsNotEnoughTicket;
        StartButton.ShowCost(race);
    }
}
