using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Race.TrafficLight;

/// <summary>Counts the last seconds down in the display, once.</summary>
public sealed class LampsCountdownUi : Lamps
{
    private double? _since;
    private int _shown;

    /// <summary>Seconds, one for each digit.</summary>
    [Authored] public int Duration { get; init; } = 3;

    protected override void Switch()
    {
        if (!IsOn) return;
        _since ??= GameTime.Now;
        Update();
    }

    protected override void Update()
    {
        if (_since is not { } since) return;
        var left = (int)Math.Ceiling(Duration - (GameTime.Now - since));
        if (left == _shown || left <= 0) return;
        _shown = left;
        Object.GetAbove<HudViews>()?.StartCount.Show($"{left}", Style.Wait);
    }
}

/// <summary>Says "go" when it is switched on.</summary>
public sealed class GoWord : Component
{
    protected override void OnEnable() => Object.GetAbove<HudViews>()?.StartCount.Show(Locales.Localize("lbl_go"), Style.Go);
}
