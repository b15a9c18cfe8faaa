using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Turns a control into a pedal: its value rises to 1 within half a second while held, and falls back to 0 after the release.</summary>
public sealed class TouchInputAxis : UiComponent, IPointerPress, IPointerHover
{
    private const float ChangePerSecond = 2;

    private bool _hold;

    public float Value { get; private set; }

    void IPointerPress.OnPointerDown(PointerEvent e) => _hold = true;
    void IPointerPress.OnPointerUp(PointerEvent e) => _hold = false;
    void IPointerHover.OnPointerExit(PointerEvent e) => _hold = false;

    /// <summary>Resumes a press whose pointer left the control and came back.</summary>
    void IPointerHover.OnPointerEnter(PointerEvent e) => _hold = e.Pressed == Object;

    protected override void OnDisable() => _hold = false;
    protected override void Update() => Value = Maths.MoveTowards(Value, _hold ? 1 : 0, ChangePerSecond * GameTime.Delta);
}
