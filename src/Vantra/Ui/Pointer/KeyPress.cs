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
        foreach (var taker in target.GetAll<IPointerPress>().ToArray()) taker.OnPointerDown(_event);
    }

    /// <param name="isClick">Off when the press comes to nothing.</param>
    public void End(bool isClick)
    {
        if (Target is not { } target) return;
        _event.Pressed = null;
        if (!target.Exists()) return;
        foreach (var taker in target.GetAll<IPointerPress>().ToArray()) taker.OnPointerUp(_event);
        if (!isClick) return;
        foreach (var taker in target.GetAll<IPointerClick>().ToArray()) taker.OnPointerClick(_event);
    }
}
