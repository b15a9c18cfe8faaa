using Balance.Assets;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class PvpStartScreenView : ScreenView<PvpStartScreenModel>
{
    private CurrentTrackInRotationModel? _currentTrack;

    [Authored] public required CarDescriptionView CarView { get; init; }
    [Authored] public required SceneObject Track { get; init; }
    [Authored] public required Label CurrentTrackDistance { get; init; }
    [Authored] public required Label CurrentTrackTitle { get; init; }
    [Authored] public required Countdown TrackChangeTimer { get; init; }
    [Authored] public required RewardLine RewardsView { get; init; }
    [Authored] public required Button StartButton { get; init; }
    [Authored] public required GarageTile ChangeCarButton { get; init; }
    [Authored] public required GarageTile LeaderboardButton { get; init; }

    public void Init(PvpStartScreenPresenter presenter)
    {
        StartButton.AddClick(presenter.OnStartRace);
        ChangeCarButton.Button.AddClick(presenter.OnChangeCar);
        LeaderboardButton.Button.AddClick(presenter.OnOpenLeaderboard);
        TrackChangeTimer.Finished += OnTrackChange;
    }

    public override void Repaint(PvpStartScreenModel model)
    {
        CarView.Object.SetActive(model.Car is not null);
        StartButton.Object.SetActive(model.Car is not null);
        Track.SetActive(model.CurrentTrack is not null);
        if (model is not { Car: { } car, Race: { } race, CurrentTrack: { } track }) return;

        CarView.Repaint(car);
        _currentTrack = track;
        RepaintCurrentTrack(track);
        RewardsView.Show(model.Reward);
        RepaintTicketCost(race);
    }

    /// <summary>The next strip comes; nothing else has changed.</summary>
    private void OnTrackChange()
    {
        _currentTrack!.Update();
        RepaintCurrentTrack(_currentTrack);
    }

    private void RepaintCurrentTrack(CurrentTrackInRotationModel track)
    {
        CurrentTrackDistance.Text = DistanceToTextSo.Default.ConvertDistanceToText(track.Distance);
        CurrentTrackTitle.Localize(track.TrackTitle);
        TrackChangeTimer.Show(track.End);
    }

    private void RepaintTicketCost(RaceModeModel race)
    {
        StartButton.IsInteractable = !race.IsNotEnoughTicket;
        StartButton.ShowCost(race);
    }
}
