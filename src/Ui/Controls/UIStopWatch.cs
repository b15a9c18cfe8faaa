using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>How long something has lasted, in minutes and seconds.</summary>
public sealed class UIStopWatch : UiComponent
{
    private const double OneSecond = 1;

    private DateTimeOffset _startTime;
    private double _deltaTime;

    [Authored] public required Label TimeLabel { get; set; }

    /// <summary>A test gives its own.</summary>
    public TimeProvider Clock { get; set; } = TimeProvider.System;

    public void UpdateStartFrom(DateTimeOffset timeStart)
    {
        _startTime = timeStart;
        Repaint();
    }

    protected override void Update()
    {
        if ((_deltaTime += GameTime.UnscaledDelta) < OneSecond) return;
        _deltaTime %= OneSecond;
        Repaint();
    }

    private void Repaint() => TimeLabel.Text = (Clock.GetUtcNow() - _startTime).ToString("mm\\:ss");
}
