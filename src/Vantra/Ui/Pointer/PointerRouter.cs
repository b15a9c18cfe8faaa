using System.Numerics;

namespace Vantra.Ui;

/// <summary>Turns the window's pointer events into events of controls.</summary>
internal sealed class PointerRouter(UserInterface owner)
{
    private readonly PointerEvent _event = new();
    private readonly List<SceneObject> _hovered = [];
    private SceneObject? _pressTarget, _clickTarget, _dragTarget;
    private Vector2? _position;

    /// <summary>Pixels that a press may move before it becomes a drag.</summary>
    public float DragThreshold { get; set; } = 10;

    public void Take(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.PointerMove:
                Move(e.Position);
                break;
            case InputKind.PointerDown:
                Move(e.Position);
                Press(e.Button);
                break;
            case InputKind.PointerUp:
                Move(e.Position);
                if (_event.Button == e.Button) Release(isClick: true);
                break;
            case InputKind.Wheel:
                _event.Wheel = e.Position;
                _event.Dispatch<IPointerWheel>(HandlerOf<IPointerWheel>(_event.Target), static (handler, it) => handler.OnWheel(it));
                break;
            case InputKind.PointerLeave:
                _position = null;
                HoverOver(null);
                break;
            case InputKind.FocusLost:
                Release(isClick: false);
                break;
        }
    }

    /// <summary>Tests again what lies under the pointer. Called once a frame, since controls may move while the pointer rests.</summary>
    public void Refresh()
    {
        if (_position is { } position) UpdateTarget(position);
    }

    private void Move(Vector2 position)
    {
        _event.Delta = position - (_position ?? position);
        _position = position;
        UpdateTarget(position);
        if (_event.Pressed is null || _event.Delta == Vector2.Zero) return;
        if (!_event.IsDragging)
        {
            if (_dragTarget is null || Vector2.Distance(position, _event.PressPosition) < DragThreshold) return;
            _event.IsDragging = true;
            _event.Delta = position - _event.PressPosition;
            _event.Dispatch<IPointerDrag>(_dragTarget, static (handler, it) => handler.OnBeginDrag(it));
            if (_pressTarget != _dragTarget) EndPress(); // a drag that began on a button scrolls the list
        }
        _event.Dispatch<IPointerDrag>(_dragTarget, static (handler, it) => handler.OnDrag(it));
    }

    private void UpdateTarget(Vector2 position)
    {
        var (target, canvas) = HitTest.Find(owner.Canvases, position);
        (_event.Position, _event.Target, _event.Canvas) = (position, target, canvas ?? _event.Canvas);
        HoverOver(target);
    }

    private void Press(int button)
    {
        if (_event.Pressed != null) return; // only the first button counts until it is released
        (_event.Button, _event.PressPosition, _event.IsDragging) = (button, _event.Position, false);
        _pressTarget = HandlerOf<IPointerPress>(_event.Target);
        _clickTarget = HandlerOf<IPointerClick>(_event.Target);
        _dragTarget = HandlerOf<IPointerDrag>(_event.Target);
        _event.Pressed = _pressTarget ?? _clickTarget ?? _dragTarget;
        if (_event.Pressed is null) owner.Select(null);
        _event.Dispatch<IPointerPress>(_pressTarget, static (handler, it) => handler.OnPointerDown(it));
        _event.Dispatch<IPointerDrag>(_dragTarget, static (handler, it) => handler.OnInitializePotentialDrag(it));
    }

    private void Release(bool isClick)
    {
        if (_event.Pressed is null) return;
        var (clicked, dragged) = (_clickTarget, _event.IsDragging ? _dragTarget : null);
        EndPress();
        if (isClick && clicked != null && clicked == HandlerOf<IPointerClick>(_event.Target))
            _event.Dispatch<IPointerClick>(clicked, static (handler, it) => handler.OnPointerClick(it));
        _event.Dispatch<IPointerDrag>(dragged, static (handler, it) => handler.OnEndDrag(it));
        (_dragTarget, _event.Pressed, _event.IsDragging) = (null, null, false);
    }

    /// <summary>Ends the press itself; a drag may continue.</summary>
    private void EndPress()
    {
        var pressed = _pressTarget;
        (_pressTarget, _clickTarget) = (null, null);
        _event.Dispatch<IPointerPress>(pressed, static (handler, it) => handler.OnPointerUp(it));
    }

    /// <summary>Sends enter and exit events. An object is entered when the pointer reaches it or anything below it.</summary>
    private void HoverOver(SceneObject? target)
    {
        for (var i = _hovered.Count - 1; i >= 0; i--)
        {
            var left = _hovered[i];
            if (left.Exists() && IsAbove(left, target)) continue;
            _hovered.RemoveAt(i);
            _event.Dispatch<IPointerHover>(left, static (handler, it) => handler.OnPointerExit(it));
        }
        for (var entered = target; entered != null; entered = entered.Parent)
        {
            if (_hovered.Contains(entered)) continue;
            _hovered.Add(entered);
            _event.Dispatch<IPointerHover>(entered, static (handler, it) => handler.OnPointerEnter(it));
        }
    }

    private static bool IsAbove(SceneObject above, SceneObject? target)
    {
        for (; target != null; target = target.Parent)
            if (target == above) return true;
        return false;
    }

    private static SceneObject? HandlerOf<T>(SceneObject? target) where T : class
    {
        for (; target != null; target = target.Parent)
            for (var i = 0; i < target.Components.Count; i++)
                if (target.Components[i] is T and Component { Enabled: true } and not PointerTrigger ||
                    target.Components[i] is PointerTrigger { Enabled: true } trigger && trigger.Takes<T>())
                    return target;
        return null;
    }
}
