using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>All views of the race HUD, as they stand below this object.</summary>
public sealed class HudViews : UiComponent
{
    private HudTachometerView _tachometer = null!;
    private HudBurnoutView _burnout = null!;
    private HudAcceleratorView _accelerator = null!;
    private HudGearView _gear = null!;
    private HudGearPanelView _gearPanel = null!;
    private HudNitroView _nitro = null!;
    private HudRaceInfoView _raceInfo = null!;
    private HudStartView _start = null!;
    private HudAnimationView _animation = null!;

    /// <summary>The count before the start: 3, 2, 1, go.</summary>
    [Authored] public required FlashText StartCount { get; set; }

    /// <summary>Knows the grip that the burnout earned.</summary>
    public HudBurnoutView Burnout => _burnout;

    public void Init(IHudModels hud)
    {
        (_accelerator = Find<HudAcceleratorView>()).Init(hud);
        (_gear = Find<HudGearView>()).Init(hud);
        (_gearPanel = Find<HudGearPanelView>()).Init(hud);
        Find<HudShiftingFeedbackView>().Init(hud);
        (_nitro = Find<HudNitroView>()).Init(hud);
        (_burnout = Find<HudBurnoutView>()).Init(hud);
        (_tachometer = Find<HudTachometerView>()).Init(hud);
        (_raceInfo = Find<HudRaceInfoView>()).Init(hud);
        (_start = Find<HudStartView>()).Init(hud);
        (_animation = Find<HudAnimationView>()).Init(hud);
        Find<DriverHint>().Init(hud);
    }

    /// <summary>Once a frame. The shift's feedback runs by itself.</summary>
    public void Repaint()
    {
        _tachometer.Repaint();
        _burnout.Repaint();
        _accelerator.Repaint();
        _gearPanel.Repaint();
        _gear.Repaint();
        _nitro.Repaint();
        _raceInfo.Repaint();
        _start.Repaint();
        _animation.Repaint();
    }

    private T Find<T>() where T : Component =>
        Object.GetBelow<T>(includeInactive: true) ?? throw new InvalidOperationException($"{Object.Path} has no {typeof(T).Name}.");
}
