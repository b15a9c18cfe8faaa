using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows elapsed time in minutes and seconds.</summary>
public sealed class UIStopWatch : UiComponent
{
    private const double OneSecond = 1;

    private DateTimeOffset _startTime;

    /// <summary>Seconds since the displayed second began.</summary>
    private double _deltaTime;

    [Authored] public required Label TimeLabel { get; set; }

    /// <summary>Tests can replace it.</summary>
    public TimeProvider Clock { get; set; } = GameLoop.Current.Time;

    public void UpdateStartFrom(DateTimeOffset timeStart)
    {
        _startTime = timeStart;
        Repaint();
    }

    protected override void Update()
    {
        if ((_deltaTime += GameTime.UnscaledDelta) >= OneSecond) Repaint();
    }

    private void Repaint()
    {
        var time = Clock.GetUtcNow() - _startTime;
        TimeLabel.Text = time.ToString("mm\\:ss");
        _deltaTime = time.TotalSeconds % OneSecond; // a late update must not delay the next one
    }
}
