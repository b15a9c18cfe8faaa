using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Race.TrafficLight;

/// <summary>Counts the last seconds down in the display, by the race's own time.</summary>
public sealed class LampsCountdownUi : Lamps
{
    private int _shown;

    /// <summary>Seconds, one for each digit.</summary>
    [Authored] public int Duration { get; init; } = 3;

    protected override void Switch() => Update();

    protected override void Update()
    {
        if (!IsOn || DragRace.Current is not { } race) return;
        var left = (int)MathF.Ceiling(race.DragRaceProvider.TimeToStart);
        if (left == _shown || left <= 0 || left > Duration) return;
        _shown = left;
        Object.GetAbove<HudViews>()?.StartCount.Show($"{left}", Style.Wait);
    }
}

/// <summary>Says "go" when it is switched on.</summary>
public sealed class GoWord : Component
{
    protected override void OnEnable() => Object.GetAbove<HudViews>()?.StartCount.Show(Locales.Localize("lbl_go"), Style.Go);
}
