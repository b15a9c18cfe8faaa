using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Makes a pedal of a control: held down it goes to 1 in half a second, let go back to 0.</summary>
public sealed class TouchInputAxis : UiComponent, IPointerPress, IPointerHover
{
    private const float ChangePerSecond = 2;

    private bool _hold;

    public float Value { get; private set; }

    void IPointerPress.OnPointerDown(PointerEvent e) => _hold = true;
    void IPointerPress.OnPointerUp(PointerEvent e) => _hold = false;
    void IPointerHover.OnPointerExit(PointerEvent e) => _hold = false;

    /// <summary>A press that left the control and comes back still counts.</summary>
    void IPointerHover.OnPointerEnter(PointerEvent e) => _hold = e.Pressed == Object;

    protected override void OnDisable() => _hold = false;
    protected override void Update() => Value = Maths.MoveTowards(Value, _hold ? 1 : 0, ChangePerSecond * GameTime.Delta);
}
