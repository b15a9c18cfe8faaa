using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>How long something has lasted, in minutes and seconds.</summary>
public sealed class UIStopWatch : UiComponent
{
    private const double OneSecond = 1;

    private DateTimeOffset _startTime;

    /// <summary>Since the second that is shown began.</summary>
    private double _deltaTime;

    [Authored] public required Label TimeLabel { get; set; }

    /// <summary>A test gives its own.</summary>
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
        _deltaTime = time.TotalSeconds % OneSecond; // a second that is shown late must not make the next one late, too
    }
}
