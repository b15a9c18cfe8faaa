using System.Globalization;
using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Brings the dial in when it is first needed. At the finish the time takes its place.</summary>
public sealed class HudAnimationView : UiComponent, IHudInstrument
{
    private const float DrawnBackSize = .78f, DrawBackSeconds = 1.4f;

    private IHudAnimation _model = null!;
    private IHudRaceInfo _race = null!;
    private double _timeDue = double.PositiveInfinity;
    private float? _drawnBack;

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
        if (_model.Activate(HudMoment.RaceAnim)) _drawnBack = 0;
        DrawBack();
        if (GameTime.UnscaledNow >= _timeDue) ShowTime();
        if (DragRace.Current is { ShowsFinish: false }) FinishTime.Object.SetActive(false); // within the cut
    }

    /// <summary>Once the car is away, it counts for more than the dial.</summary>
    private void DrawBack()
    {
        if (_drawnBack is not { } share || share >= 1) return;
        _drawnBack = share += GameTime.Delta / DrawBackSeconds;
        Tachometer.Rect.LocalScale = new(Maths.Lerp(1, DrawnBackSize, Ease.Both.At(MathF.Min(share, 1))));
    }

    private void ShowTime()
    {
        _timeDue = double.PositiveInfinity;
        // Who has crossed the line second may be in front by now, and a rival's time may still be on its way here.
        var isAhead = DragRace.Current is { IsAhead: true } && _race.NormalizedPlayerPosition > (_race.NormalizedOpponentPosition ?? 0);
        FinishTime.Show(_race.FinishTime.ToString("00.000", CultureInfo.CurrentCulture), isAhead ? Style.Go : Style.Text);
    }
}
