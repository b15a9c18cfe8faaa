using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Counts down to the end of something, by the clock: what passes while it is hidden, or the machine sleeps, counts
/// too, and a change of the local hour does not.
/// </summary>
public sealed class UITimer : UiComponent
{
    private Action? _onComplete, _onTimerTick;
    private string? _timeFormat;
    private bool _enabled;
    private DateTimeOffset _startTime;
    private long _shownSecond;

    [Authored] public required Label TimeLabel { get; set; }

    /// <summary>A test gives its own.</summary>
    public TimeProvider Clock { get; set; } = GameLoop.Current.Time;

    public TimeSpan TimeLeft { get; private set; }
    public double TotalSeconds { get; private set; }
    public double TotalSecondsLeft => TimeLeft.TotalSeconds;

    /// <summary>Begins anew.</summary>
    /// <param name="timeFormat">With the time in the place of {0}; without one the two largest units that it has.</param>
    /// <param name="onTimerTick">Every frame, not every second.</param>
    public void Setup(TimeSpan time, string? timeFormat = null, Action? onComplete = null, Action? onTimerTick = null)
    {
        (_timeFormat, _onComplete, _onTimerTick) = (timeFormat, onComplete, onTimerTick);
        TimeLeft = time;
        TotalSeconds = time.TotalSeconds;
        _startTime = Clock.GetUtcNow();
        _enabled = true;
        Repaint();
    }

    /// <summary>Shows another time until the next frame of a running countdown.</summary>
    public void UpdateSeconds(TimeSpan time) => TimeLeft = time;

    protected override void OnEnable()
    {
        if (_enabled) Repaint();
    }

    protected override void Update()
    {
        if (!_enabled) return;
        TimeLeft = TimeSpan.FromSeconds(TotalSeconds) - (Clock.GetUtcNow() - _startTime);
        _onTimerTick?.Invoke();
        if (TimeLeft <= TimeSpan.Zero)
        {
            (_enabled, TimeLeft) = (false, TimeSpan.Zero);
            _onComplete?.Invoke();
            Repaint();
        }
        else if (_shownSecond != (long)TimeLeft.TotalSeconds)
        {
            Repaint();
        }
    }

    private void Repaint()
    {
        _shownSecond = (long)TimeLeft.TotalSeconds;
        TimeLabel.Text = TimeLeft.Format(_timeFormat);
    }
}
