namespace Vantra.Ui;

// Each kind of event bubbles up separately, from the object under the pointer to the nearest one with a component that handles
// it: a tile reacts to the press while the list around it scrolls. All components of that object receive it.

public interface IPointerHover
{
    void OnPointerEnter(PointerEvent e);
    void OnPointerExit(PointerEvent e);
}

public interface IPointerPress
{
    void OnPointerDown(PointerEvent e);

    /// <summary>Called for the pressed object, even if the pointer has left it.</summary>
    void OnPointerUp(PointerEvent e);
}

public interface IPointerClick
{
    /// <summary>Called after a press and a release on the same object, without a drag in between.</summary>
    void OnPointerClick(PointerEvent e);
}

public interface IPointerDrag
{
    /// <summary>Called on a press that may become a drag, to stop any remaining movement.</summary>
    void OnInitializePotentialDrag(PointerEvent e) { }
    void OnBeginDrag(PointerEvent e);
    void OnDrag(PointerEvent e);
    void OnEndDrag(PointerEvent e);
}

public interface IPointerWheel
{
    void OnWheel(PointerEvent e);
}
