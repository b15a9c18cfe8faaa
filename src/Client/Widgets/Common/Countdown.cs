using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A label with the time left until a moment of the back end's clock. Stops at zero:
/// <code>Countdown time = new(); … time.Build(Place.At(24, 20, 120, 40)) … time.Show(slot.HoldUntil);</code>
/// </summary>
public sealed class Countdown : UiComponent
{
    private DateTime? _end;
    private long _shown = -1;

    public Label Label { get; private set; } = null!;

    public TimeSpan Left => _end is { } end && end - Services.GetTime() is var left && left > TimeSpan.Zero ? left : TimeSpan.Zero;

    /// <summary>Raised when the displayed seconds change.</summary>
    public event Action? Ticked;

    /// <summary>Raised when zero is reached while the countdown is active.</summary>
    public event Action? Finished;

    /// <param name="role">Text style of the time.</param>
    public SceneObject Build(RectTransform place, TextStyle? role = null, Align align = Align.MiddleRight, Color? color = null)
    {
        Label = new() { Role = role ?? Style.PanelFigure, Align = align, Color = color ?? Style.Wait };
        return new("countdown") { place, this, Label };
    }

    public void Show(DateTime end)
    {
        (_end, _shown) = (end, -1);
        Refresh();
    }

    protected override void OnEnable() => Refresh();

    protected override void Update()
    {
        if (_end is null) return;
        Refresh();
        if (Left > TimeSpan.Zero) return;
        _end = null;
        Finished?.Invoke();
    }

    private void Refresh()
    {
        // Rounded up, so that zero means the end.
        var seconds = (long)Math.Ceiling(Left.TotalSeconds);
        if (_shown == seconds || Label is null) return;
        _shown = seconds;
        ShowTime(TimeSpan.FromSeconds(seconds));
        Ticked?.Invoke();
    }

    private void ShowTime(TimeSpan time)
    {
        if (time >= TimeSpan.FromDays(1))
        {
            Label.Text = time.Format();
            return;
        }
        Span<char> text = stackalloc char[8];
        time.TryFormat(text, out var length, time >= TimeSpan.FromHours(1) ? @"h\:mm\:ss" : @"mm\:ss");
        Label.SetText(text[..length]);
    }
}
