using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class PvpMatchingScreenView : ScreenView<PvpMatchingScreenModel, PvpMatchingScreenPresenter>
{
    private readonly Label _track = new() { Role = Style.RowTitle, Color = Style.SecondText, Align = Align.MiddleRight, Fit = TextFit.Shrink };

    public DuelStage Stage { get; } = new();

    protected override SceneObject Build() => Motion.Screen(Stage.Build(new("DuelMatching") { this }, "lbl_duel_btn").With(new SceneObject("track") { Place.OnScreen(1156, 24, 700, 64), _track }));

    protected override void OnWake()
    {
        Stage.BackButton.AddClick(Screens.PopScreen);
        Stage.CancelButton.AddClick(Screens.PopScreen);
    }

    public override void Repaint(PvpMatchingScreenModel model)
    {
        if (model.Track is { } track) _track.Text = $"{track.TrackTitle.Localize()} · {DistanceToTextSo.Default.ConvertDistanceToText(track.Distance)}";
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
