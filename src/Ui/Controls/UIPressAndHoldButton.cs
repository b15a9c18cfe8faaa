using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Triggers repeatedly while its object is held down: at once, after half a second, and then twenty times per second. Stops
/// when the object is hidden or the window loses focus.
/// </summary>
public sealed class UIPressAndHoldButton : UiComponent, IPointerPress
{
    private const double StartPressTriggerInterval = .5, ContinuePressTriggerInterval = .05;

    private bool _isPressed;
    private double _next;

    /// <summary>Passed to <see cref="OnButtonTriggered"/>: how much a trigger adds.</summary>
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
        _next = Math.Max(_next + ContinuePressTriggerInterval, GameTime.UnscaledNow); // at most once per frame, even after a long one
        OnButtonTriggered.Fire(ValueChange);
    }

    protected override void OnDisable() => _isPressed = false;
}
