using System.Globalization;
using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the dial when it is first needed, shrinks it after the start, and replaces it with the time at the finish.</summary>
public sealed class HudAnimationView : UiComponent, IHudInstrument
{
    private const float ShrunkSize = .78f, ShrinkSeconds = 1.4f;

    private IHudAnimation _model = null!;
    private IHudRaceInfo _race = null!;
    private double _timeDue = double.PositiveInfinity;
    private float? _shrinkProgress;

    [Authored] public required SlideFade Tachometer { get; set; }
    [Authored] public required FlashText FinishTime { get; set; }

    public void Init(IHudModels hud)
    {
        (_model, _race) = (hud.Animation, hud.RaceInfo);
        Repaint();
    }

    public void Repaint()
    {
        if (_model.Activate(HudMoment.BurnoutAnim) || _model.Activate(HudMoment.RpmAfterBurnoutAnim) ||
            _model.Activate(HudMoment.RpmWithoutBurnoutAnim))
            Tachometer.Show();
        else if (_model.Activate(HudMoment.FinishAnim))
        {
            Tachometer.Hide();
            _timeDue = GameTime.UnscaledNow + SlideFade.HideSeconds;
        }
        if (_model.Activate(HudMoment.RaceAnim)) _shrinkProgress = 0;
        ShrinkDial();
        if (GameTime.UnscaledNow >= _timeDue) ShowTime();
        if (DragRace.Current is { ShowsFinish: false }) FinishTime.Object.SetActive(false); // during the camera's cut
    }

    /// <summary>Makes room for the car after the start, when it matters more than the dial.</summary>
    private void ShrinkDial()
    {
        if (_shrinkProgress is not { } share || share >= 1) return;
        _shrinkProgress = share += GameTime.Delta / ShrinkSeconds;
        Tachometer.Rect.LocalScale = new(Maths.Lerp(1, ShrunkSize, Ease.Both.At(MathF.Min(share, 1))));
    }

    private void ShowTime()
    {
        _timeDue = double.PositiveInfinity;
        if (_race.FinishTime == 0) return; // a false start has no time
        // The car that finished second may be in front by now, and a rival's time may not have arrived yet.
        var isAhead = DragRace.Current is { IsAhead: true } && _race.NormalizedPlayerPosition > (_race.NormalizedOpponentPosition ?? 0);
        FinishTime.Show(_race.FinishTime.ToString("00.000", CultureInfo.CurrentCulture), isAhead ? Style.Go : Style.Text);
    }
}
