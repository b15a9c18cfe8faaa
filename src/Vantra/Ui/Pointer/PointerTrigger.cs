namespace Vantra.Ui;

public enum PointerKind { Enter, Exit, Down, Up, Click, InitializePotentialDrag, BeginDrag, Drag, EndDrag, Wheel }

/// <summary>Passes pointer events to delegates. Events without a handler are passed on to the parent objects, as if the component were not there.</summary>
public sealed class PointerTrigger : UiComponent,
    IPointerHover, IPointerPress, IPointerClick, IPointerDrag, IPointerWheel
{
    private readonly Dictionary<PointerKind, Action<PointerEvent>> _handlers = [];

    /// <summary>Adds a handler. It is called once per event, however often it was added.</summary>
    public void Add(PointerKind kind, Action<PointerEvent> handler)
    {
        Remove(kind, handler);
        _handlers[kind] = _handlers.GetValueOrDefault(kind) + handler;
    }

    public void Remove(PointerKind kind, Action<PointerEvent> handler)
    {
        if (!_handlers.TryGetValue(kind, out var handlers)) return;
        if (handlers - handler is { } rest) _handlers[kind] = rest;
        else _handlers.Remove(kind);
    }

    /// <summary>Whether there is a handler for the events of an interface.</summary>
    internal bool Takes<T>() =>
        typeof(T) == typeof(IPointerHover) ? Has(PointerKind.Enter) || Has(PointerKind.Exit)
        : typeof(T) == typeof(IPointerPress) ? Has(PointerKind.Down) || Has(PointerKind.Up)
        : typeof(T) == typeof(IPointerClick) ? Has(PointerKind.Click)
        : typeof(T) == typeof(IPointerWheel) ? Has(PointerKind.Wheel)
        : Has(PointerKind.InitializePotentialDrag) || Has(PointerKind.BeginDrag) || Has(PointerKind.Drag) || Has(PointerKind.EndDrag);

    private bool Has(PointerKind kind) => _handlers.ContainsKey(kind);

    private void Call(PointerKind kind, PointerEvent e) => _handlers.GetValueOrDefault(kind)?.Invoke(e);

    void IPointerHover.OnPointerEnter(PointerEvent e) => Call(PointerKind.Enter, e);
    void IPointerHover.OnPointerExit(PointerEvent e) => Call(PointerKind.Exit, e);
    void IPointerPress.OnPointerDown(PointerEvent e) => Call(PointerKind.Down, e);
    void IPointerPress.OnPointerUp(PointerEvent e) => Call(PointerKind.Up, e);
    void IPointerClick.OnPointerClick(PointerEvent e) => Call(PointerKind.Click, e);
    void IPointerDrag.OnInitializePotentialDrag(PointerEvent e) => Call(PointerKind.InitializePotentialDrag, e);
    void IPointerDrag.OnBeginDrag(PointerEvent e) => Call(PointerKind.BeginDrag, e);
    void IPointerDrag.OnDrag(PointerEvent e) => Call(PointerKind.Drag, e);
    void IPointerDrag.OnEndDrag(PointerEvent e) => Call(PointerKind.EndDrag, e);
    void IPointerWheel.OnWheel(PointerEvent e) => Call(PointerKind.Wheel, e);
}
