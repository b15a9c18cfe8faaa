using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Something on the HUD that shows the race. <see cref="HudViews"/> finds all of them below its object.</summary>
public interface IHudInstrument
{
    /// <summary>Once, before the first <see cref="Repaint"/>.</summary>
    void Init(IHudModels hud);

    /// <summary>Once a frame, when the models are up to date.</summary>
    void Repaint() { }
}

/// <summary>Connects all instruments of the race HUD below this object with its models.</summary>
public sealed class HudViews : UiComponent
{
    private IHudInstrument[] _instruments = [];

    /// <summary>The count before the start: 3, 2, 1, go.</summary>
    [Authored] public required FlashText StartCount { get; set; }

    /// <summary>The view that knows how much grip the burnout earned.</summary>
    public HudBurnoutView Burnout => Object.GetBelow<HudBurnoutView>(includeInactive: true)!;

    public void Init(IHudModels hud)
    {
        _instruments = [.. Object.GetAllBelow<IHudInstrument>(includeInactive: true)];
        foreach (var instrument in _instruments) instrument.Init(hud);
    }

    public void Repaint()
    {
        foreach (var instrument in _instruments) instrument.Repaint();
    }
}
