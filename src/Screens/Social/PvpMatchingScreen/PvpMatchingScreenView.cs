using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class PvpMatchingScreenView : ScreenView<PvpMatchingScreenModel>
{
    [Authored] public required DuelStage Stage { get; init; }
    [Authored] public required Label Track { get; init; }

    public void Init()
    {
        Stage.BackButton.AddClick(Screens.PopScreen);
        Stage.CancelButton.AddClick(Screens.PopScreen);
    }

    public override void Repaint(PvpMatchingScreenModel model)
    {
        if (model.Track is { } track) Track.Text = $"{track.TrackTitle.Localize()} · {DistanceToTextSo.Default.ConvertDistanceToText(track.Distance)}";
        if (model.Opponent is not { } rival)
        {
            Stage.ShowSearch();
            Stage.Opponent.ShowSearch();
            Stage.TimersSwitch.StartStopwatch(model.TimeStart);
            Stage.BackButton.IsInteractable = Stage.CancelButton.IsInteractable = model.BackButtonAvailable;
            return;
        }
        Stage.Opponent.ShowRival(rival);
        Stage.ShowVersus();
        Stage.ShowStatus("lbl_duel_found", "lbl_duel_found_desc");
        Stage.ShowWays(canLeave: false, isWaiting: true);
    }
}
