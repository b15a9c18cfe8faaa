using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Repeats while its object is held down: at the press, after half a second, then twenty times a second. It lets go
/// when the object is hidden or the window loses the focus.
/// </summary>
public sealed class UIPressAndHoldButton : UiComponent, IPointerPress
{
    private const double StartPressTriggerInterval = .5, ContinuePressTriggerInterval = .05;

    private bool _isPressed;
    private double _next;

    /// <summary>Handed to the event: how much a press adds.</summary>
    [Authored] public float ValueChange { get; set; } = 1;

    public event Action<float>? OnButtonTriggered;

    void IPointerPress.OnPointerDown(PointerEvent e)
    {
        if (e.Button != 0 || Get<Control>() is { IsUsable: false }) return;
        _isPressed = true;
        _next = GameTime.UnscaledNow + StartPressTriggerInterval;
        OnButtonTriggered.Fire(ValueChange);
    }

    void IPointerPress.OnPointerUp(PointerEvent e) => _isPressed = false;

    protected override void Update()
    {
        if (!_isPressed || GameTime.UnscaledNow < _next) return;
        if (Get<Control>() is { IsUsable: false })
        {
            _isPressed = false;
            return;
        }
        _next = Math.Max(_next + ContinuePressTriggerInterval, GameTime.UnscaledNow); // once a frame at most, however long it was
        OnButtonTriggered.Fire(ValueChange);
    }

    protected override void OnDisable() => _isPressed = false;
}
