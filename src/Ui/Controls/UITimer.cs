using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A countdown in real time: it continues while it is hidden or the machine sleeps, and is not affected by daylight
/// saving or a new time zone.
/// </summary>
public sealed class UITimer : UiComponent
{
    private Action? _onComplete, _onTimerTick;
    private string? _timeFormat;
    private bool _enabled;
    private DateTimeOffset _startTime;
    private long _shownSecond;

    [Authored] public required Label TimeLabel { get; set; }

    /// <summary>Tests can replace it.</summary>
    public TimeProvider Clock { get; set; } = GameLoop.Current.Time;

    public TimeSpan TimeLeft { get; private set; }
    public double TotalSeconds { get; private set; }
    public double TotalSecondsLeft => TimeLeft.TotalSeconds;

    /// <summary>Starts or restarts the countdown.</summary>
    /// <param name="timeFormat">Format string with {0} for the time. Null shows its two largest units.</param>
    /// <param name="onTimerTick">Called every frame.</param>
    public void Setup(TimeSpan time, string? timeFormat = null, Action? onComplete = null, Action? onTimerTick = null)
    {
        (_timeFormat, _onComplete, _onTimerTick) = (timeFormat, onComplete, onTimerTick);
        TimeLeft = time;
        TotalSeconds = time.TotalSeconds;
        _startTime = Clock.GetUtcNow();
        _enabled = true;
        Repaint();
    }

    /// <summary>Changes the remaining time until the next frame of a running countdown.</summary>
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
