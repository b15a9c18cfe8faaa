namespace Vantra.Ui;

/// <summary>A key or a gamepad's button that presses an object exactly as the pointer would: held while it is held.</summary>
internal sealed class KeyPress
{
    private readonly PointerEvent _event = new();

    /// <summary>What is pressed; none between two presses.</summary>
    public SceneObject? Target => _event.Pressed;

    public void Begin(SceneObject target)
    {
        (_event.Target, _event.Pressed) = (target, target);
        _event.Tell<IPointerPress>(target, static (taker, it) => taker.OnPointerDown(it));
    }

    /// <param name="isClick">Off when the press comes to nothing.</param>
    public void End(bool isClick)
    {
        if (Target is not { } target) return;
        _event.Pressed = null;
        _event.Tell<IPointerPress>(target, static (taker, it) => taker.OnPointerUp(it));
        if (isClick) _event.Tell<IPointerClick>(target, static (taker, it) => taker.OnPointerClick(it));
    }
}
