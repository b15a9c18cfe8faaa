namespace Vantra.Ui;

// Each kind of event travels for itself, from the object under the pointer up to the nearest one with a component
// that takes it: a tile acts on the press while the list under it scrolls. All components of that object get it.

public interface IPointerHover
{
    void OnPointerEnter(PointerEvent e);
    void OnPointerExit(PointerEvent e);
}

public interface IPointerPress
{
    void OnPointerDown(PointerEvent e);

    /// <summary>Comes to the pressed object, also when the pointer has left it.</summary>
    void OnPointerUp(PointerEvent e);
}

public interface IPointerClick
{
    /// <summary>Pressed and released on the same object, without a drag between.</summary>
    void OnPointerClick(PointerEvent e);
}

public interface IPointerDrag
{
    /// <summary>The press that may become a drag: stops what still moves.</summary>
    void OnInitializePotentialDrag(PointerEvent e) { }
    void OnBeginDrag(PointerEvent e);
    void OnDrag(PointerEvent e);
    void OnEndDrag(PointerEvent e);
}

public interface IPointerWheel
{
    void OnWheel(PointerEvent e);
}
