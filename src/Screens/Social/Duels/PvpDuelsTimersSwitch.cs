using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A clock in a ring, 176×176: the time since the search began, or the time that is left in a turn.</summary>
public sealed class PvpDuelsTimersSwitch : UiComponent
{
    private const string TimeFormat = @"mm\:ss";
    private const float Turn = 25, Last = 5, SearchRound = 1.2f;

    private readonly Label _time = new() { Role = Style.Headline with { Size = 48 }, Align = Align.Center };
    private readonly UIStopWatch _stopWatch;

    private DateTime _end;
    private Action? _onComplete;
    private int _shown = -1;

    public PvpDuelsTimersSwitch() => _stopWatch = new() { TimeLabel = _time, Enabled = false };

    public ProgressRing Ring { get; } = new() { Width = 10 };

    public SceneObject Build(RectTransform place) => new("clock")
    {
        place, this, new UiGroup(), new SceneObject("ground") { Place.Fill(4, 4, 4, 4), new Panel { Role = new() { Fill = Style.Ink.WithAlpha(.8f), Radius = 84 } } },
        new SceneObject("ring") { Ring }, new SceneObject("time") { _time, _stopWatch },
    };

    /// <summary>Starts at the present time.</summary>
    public void StartStopwatch() => StartStopwatch(GameLoop.Current.Time.GetUtcNow());

    public void StartStopwatch(DateTimeOffset begun)
    {
        _stopWatch.Enabled = true;
        _stopWatch.UpdateStartFrom(begun);
        (Ring.Value, Ring.TurnSeconds, Ring.Color) = (.25f, SearchRound, Style.Text);
    }

    /// <param name="end">By the back end's clock.</param>
    /// <param name="onComplete">Called once.</param>
    public void StartCountdown(DateTime end, Action onComplete)
    {
        if (!_stopWatch.Enabled && _end == end) return;
        _stopWatch.Enabled = false;
        (_end, _onComplete, _shown) = (end, onComplete, -1);
        (Ring.TurnSeconds, Ring.Start) = (0, 0);
        Update();
    }

    protected override void Update()
    {
        if (_stopWatch.Enabled) return;
        var time = _end - Services.GetTime();
        if (time < TimeSpan.Zero) time = TimeSpan.Zero;
        Ring.Value = MathF.Round((float)time.TotalSeconds / Turn * 360) / 360;
        Ring.Color = time.TotalSeconds <= Last ? Style.Bad : Style.Wait;
        ShowSecond((int)Math.Ceiling(time.TotalSeconds));
        if (time > TimeSpan.Zero || _onComplete is not { } complete) return;
        _onComplete = null;
        complete();
    }

    private void ShowSecond(int second)
    {
        if (_shown == second) return;
        if (_shown > 0 && second is > 0 and <= (int)Last) UISfxMixer.Play(EventNames.CountRegular);
        _shown = second;
        Span<char> text = stackalloc char[12];
        TimeSpan.FromSeconds(second).TryFormat(text, out var length, TimeFormat);
        _time.SetText(text[..length]);
    }
}
