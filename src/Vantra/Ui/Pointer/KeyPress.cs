namespace Vantra.Ui;

/// <summary>Presses an object by a key or a gamepad's button, exactly as the pointer would, and holds it while the key is held.</summary>
internal sealed class KeyPress
{
    private readonly PointerEvent _event = new();

    /// <summary>The pressed object; null between two presses.</summary>
    public SceneObject? Target => _event.Pressed;

    public void Begin(SceneObject target)
    {
        (_event.Target, _event.Pressed) = (target, target);
        _event.Dispatch<IPointerPress>(target, static (taker, it) => taker.OnPointerDown(it));
    }

    /// <param name="isClick">False when the press is cancelled.</param>
    public void End(bool isClick)
    {
        if (Target is not { } target) return;
        _event.Pressed = null;
        _event.Dispatch<IPointerPress>(target, static (taker, it) => taker.OnPointerUp(it));
        if (isClick) _event.Dispatch<IPointerClick>(target, static (taker, it) => taker.OnPointerClick(it));
    }
}
