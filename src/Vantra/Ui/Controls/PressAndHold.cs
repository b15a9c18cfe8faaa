namespace Vantra.Ui;

/// <summary>
/// Repeats while its object is held down: at the press, after half a second, then twenty times a second. It lets go
/// when the object is hidden or the window loses the focus.
/// </summary>
public sealed class PressAndHold : UiComponent, IPointerPress
{
    private const double FirstPause = .5, Pause = .05;

    private bool _isHeld;
    private double _next;

    /// <summary>Handed to the event: how much a press adds.</summary>
    [Authored] public int Step { get; set; } = 1;

    public event Action<int>? Repeated;

    void IPointerPress.OnPointerDown(PointerEvent e)
    {
        if (e.Button != 0 || Get<Control>() is { IsUsable: false }) return;
        _isHeld = true;
        _next = GameTime.UnscaledNow + FirstPause;
        Repeated?.Invoke(Step);
    }

    void IPointerPress.OnPointerUp(PointerEvent e) => _isHeld = false;

    protected internal override void Update()
    {
        if (!_isHeld || GameTime.UnscaledNow < _next) return;
        if (Get<Control>() is { IsUsable: false })
        {
            _isHeld = false;
            return;
        }
        _next = Math.Max(_next + Pause, GameTime.UnscaledNow); // once a frame at most, however long it was
        Repeated?.Invoke(Step);
    }

    protected internal override void OnDisable() => _isHeld = false;
}
