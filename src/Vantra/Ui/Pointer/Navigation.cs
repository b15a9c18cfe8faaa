using System.Numerics;

namespace Vantra.Ui;

/// <summary>Moves the selection by keys and gamepad to the nearest control in a direction, and presses it.</summary>
internal sealed class Navigation(UserInterface owner)
{
    private const float StickThreshold = .6f, StickRest = .4f;
    private const float ScrollSpeed = 1400;
    private const double RepeatDelay = .4, RepeatEach = .08;

    private readonly KeyPress _press = new();
    private Vector2 _stick = Vector2.Zero;
    private Vector2? _held;
    private double _nextStep, _restedAt;
    private Control? _resting;

    /// <returns>Whether the event was used.</returns>
    public bool Take(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.PadAxis:
                return Push(e);
            case InputKind.KeyDown:
                return IsMain(e) ? Press(e.IsRepeat) : TakeKey(e);
            case InputKind.PadDown:
                return IsMain(e) ? Press(e.IsRepeat) : DirectionOf(e) is { } direction && Begin(direction);
            case InputKind.KeyUp:
                return IsMain(e) && Release();
            case InputKind.PadUp:
                if (DirectionOf(e) == _held) _held = null;
                return IsMain(e) && Release();
            case InputKind.FocusLost or InputKind.PadDisconnected: // no event reports the release
                _press.End(isClick: false);
                _held = null;
                return false;
            default:
                return false;
        }
    }

    private bool TakeKey(in InputEvent e) => e.Key switch
    {
        Key.Tab => Step(e.Modifiers.HasFlag(KeyModifiers.Shift) ? -1 : 1),
        Key.PageUp => SteerFar(Vector2.UnitX),
        Key.PageDown => SteerFar(-Vector2.UnitX),
        _ => DirectionOf(e) is { } direction && Move(direction),
    };

    private bool SteerFar(Vector2 direction) => owner.Selected.Exists() && owner.Selected.Steer(direction, isFar: true);

    /// <summary>Repeats a direction that is held on a gamepad, at most once a frame. Keys repeat by themselves.</summary>
    public void RepeatHeld()
    {
        if (_held is not { } direction || GameTime.UnscaledNow < _nextStep) return;
        _nextStep = GameTime.UnscaledNow + RepeatEach;
        Move(direction);
    }

    /// <summary>
    /// Scrolls by the right stick where the hidden part of a list or text has no controls that could be selected. Arrow keys without a control
    /// in their direction do the same.
    /// </summary>
    public void ScrollText()
    {
        var push = Input.Axis("UINavigation2Vertical");
        if (push != 0 && FindScrollableText(push) is { } text) text.Velocity = new(0, -push * ScrollSpeed);
    }

    /// <param name="up">Positive to scroll up, negative to scroll down.</param>
    private ScrollView? FindScrollableText(float up)
    {
        for (var i = owner.Canvases.Count - 1; i >= 0; i--)
            foreach (var scroll in owner.Canvases[i].Object.GetAllBelow<ScrollView>())
                if (scroll is { IsVertical: true, IsActiveAndEnabled: true } && (up > 0 ? scroll.HiddenAtSides.Top : scroll.HiddenAtSides.Bottom) > 1 &&
                    !scroll.Object.GetAllBelow<Control>().Any(IsBeyond) && IsFree(scroll, owner.Canvases[i])) return scroll;
        return null;

        bool IsBeyond(Control control) =>
            control != owner.Selected && control is { IsSkippedByKeys: false, IsUsable: true, CatchesPointer: true } && control.Object.GetAbove<ScrollView>() is { } list &&
            (up > 0 ? Middle(control).Y > AreaOf(list).Max.Y : Middle(control).Y < AreaOf(list).Min.Y);
    }

    private bool Begin(Vector2 direction)
    {
        (_held, _nextStep) = (direction, GameTime.UnscaledNow + RepeatDelay);
        return Move(direction);
    }

    private static bool IsMain(in InputEvent e) => e.Kind switch
    {
        InputKind.KeyDown or InputKind.KeyUp => e.Key is Key.Return or Key.Space,
        InputKind.PadDown or InputKind.PadUp => e.PadButton == PadButton.South,
        _ => false,
    };

    private bool Press(bool isRepeat)
    {
        if (isRepeat || _press.Target != null) return false;
        if (_resting is not null && _resting == owner.Selected && GameTime.UnscaledNow - _restedAt < (Input.IsSecondPress ? Button.RestSeconds : Button.ReactionSeconds)) return true;
        if (!IsChosen() && (FindMain() ?? FindLastSelected()) is { } main) owner.Select(main);
        // A press without a position means nothing to a slider or a field.
        if (owner.Selected is not IPointerClick || !IsChosen()) return false;
        _press.Begin(owner.Selected.Object);
        return true;
    }

    /// <summary>Ignores presses of a control by keys that are meant for the control before it.</summary>
    public void IgnorePressesBriefly(Control control) => (_resting, _restedAt) = (control, GameTime.UnscaledNow);

    /// <summary>Whether nothing is selected only because the player pressed the background.</summary>
    public bool IsClearedByPointer() => owner.Selected is null && FindLastSelected() is not null;

    private bool IsChosen() => owner.Selected.Exists() && IsReachable(owner.Selected);

    /// <summary>
    /// Returns the control for the first press while nothing is selected: the primary button, the tile that
    /// contains it, or the only button.
    /// </summary>
    public Control? FindMain()
    {
        var controls = Reachable();
        return controls.Find(static control => control is Button button && (IsMain(button) || control.Object.GetAllBelow<Button>().Any(IsMain))) ??
               (controls is [Button only] ? only : null);
    }

    private static bool IsMain(Button button) => button.Role == Style.Primary && button.Object.ActiveInHierarchy;

    /// <summary>Returns the control that was selected last, for screens of large cards, which may have no primary button.</summary>
    private Control? FindLastSelected() =>
        owner.LastSelected is { } last && last.Exists() && last is IPointerClick && !last.IsSkippedByKeys && IsReachable(last) ? last : null;

    private bool Release()
    {
        if (_press.Target is not { } target) return false;
        _press.End(isClick: owner.Selected is { } selected && selected.Object == target && IsReachable(selected));
        return true;
    }

    private static Vector2? DirectionOf(in InputEvent e) => e.Kind == InputKind.KeyDown
        ? e.Key switch { Key.Left => -Vector2.UnitX, Key.Right => Vector2.UnitX, Key.Up => Vector2.UnitY, Key.Down => -Vector2.UnitY, _ => null }
        : e.PadButton switch
        {
            PadButton.Left => -Vector2.UnitX,
            PadButton.Right => Vector2.UnitX,
            PadButton.Up => Vector2.UnitY,
            PadButton.Down => -Vector2.UnitY,
            _ => null,
        };

    /// <summary>Begins a movement when the left stick is pushed. It must come back before the next one.</summary>
    private bool Push(in InputEvent e)
    {
        if (e.PadAxis is not (PadAxis.LeftX or PadAxis.LeftY)) return false;
        var axis = e.PadAxis == PadAxis.LeftX ? 0 : 1;
        var before = _stick[axis];
        _stick[axis] = MathF.Abs(e.Value) < (before == 0 ? StickThreshold : StickRest) ? 0 : MathF.Sign(e.Value);
        if (_stick[axis] == before) return false;
        if (_stick[axis] == 0)
        {
            _held = null;
            return false;
        }
        var direction = Vector2.Zero;
        direction[axis] = _stick[axis];
        return Begin(direction);
    }

    private bool Move(Vector2 direction)
    {
        if (owner.Selected.Exists() && IsReachable(owner.Selected) && owner.Selected.Steer(direction, isFar: false)) return true;
        var controls = Reachable();
        if (controls.Count == 0) return false;
        if (!owner.Selected.Exists()) return Choose(controls[0]);

        if (FindNext(owner.Selected, direction, controls) is { } next) return Choose(next);
        if (direction.Y != 0 && FindScrollableText(direction.Y) is { } text) text.Turn(direction.Y);
        return false;
    }

    private static Control? FindNext(Control selected, Vector2 direction, List<Control> controls)
    {
        var (from, list, isAside) = (AreaOf(selected), selected.Object.GetAbove<ScrollView>(), IsAside(selected));
        var routes = controls.Where(c => c != selected && IsSeenFrom(list, c)).Select(c => (Control: c, Route: Route.Between(from, AreaOf(c), direction)))
            .Where(c => c.Route.Along > 1).OrderBy(c => c.Route.Across == 0 ? 0 : c.Route.IsStraight ? 1 : 2).ThenBy(c => c.Route.Length).ToList();
        var next = routes.Find(c => c.Route.IsStraight || c.Route.Gap >= c.Route.Across).Control;
        // A column is beside its neighbour at any height, and a page has precedence over the bar above it.
        var isLost = next is null ? direction.X != 0 : !isAside && IsAside(next);
        if (isLost) next = routes.Find(c => c.Route.Gap >= 0 && !IsAside(c.Control)).Control ?? next;
        // The bar is as wide as the page, so it is above every control, even where none of its own buttons is.
        return next ?? (direction.Y > 0 && !isAside ? routes.Find(static c => IsAside(c.Control)).Control : null);
    }

    private static bool IsAside(Control control)
    {
        for (var above = control.Object; above != null; above = above.Parent)
            if (above.Get<UiGroup>() is { IsNavigatedLast: true }) return true;
        return false;
    }

    /// <summary>Whether a control can be reached from a list: one in another list must be visible there.</summary>
    private static bool IsSeenFrom(ScrollView? list, Control control) =>
        control.Object.GetAbove<ScrollView>() is not { } other || other == list || AreaOf(other).Contains(Middle(control));

    /// <param name="Along">Distance from middle to middle, in the direction of the key.</param>
    /// <param name="Across">Distance between the two perpendicular to that; 0 where they overlap.</param>
    /// <param name="Gap">Free space between them along that direction; below 0 they are in the same row.</param>
    private readonly record struct Route(float Along, float Across, float MiddleAcross, float Gap)
    {
        /// <summary>
        /// Whether the control lies in the same row or column, or nearly so. Such controls come
        /// first, however near the others are.
        /// </summary>
        public bool IsStraight => Across == 0 || MiddleAcross <= .6f * Along;

        public float Length => Along + 2 * Across + .5f * MiddleAcross;

        public static Route Between(Area from, Area to, Vector2 direction)
        {
            var axis = direction.X != 0 ? 0 : 1;
            var offset = to.Center - from.Center;
            var across = MathF.Abs(offset[1 - axis]);
            var along = Vector2.Dot(offset, direction);
            return new(along, MathF.Max(0, across - (from.Size[1 - axis] + to.Size[1 - axis]) / 2), across, along - (from.Size[axis] + to.Size[axis]) / 2);
        }
    }

    /// <summary>Selects the next or previous control in reading order.</summary>
    private bool Step(int by)
    {
        var controls = Reachable();
        if (controls.Count == 0) return false;
        var index = owner.Selected.Exists() ? controls.IndexOf(owner.Selected) : by > 0 ? -1 : 0;
        return Choose(controls[(index + by + controls.Count) % controls.Count]);
    }

    private bool Choose(Control control)
    {
        owner.Select(control);
        if (control.Object.GetAbove<ScrollView>() is { } list) list.Show(CardAround(control, list));
        return true;
    }

    /// <summary>
    /// Returns the card that contains the control, so that the player sees all of it; only the control if
    /// the card is larger than the list.
    /// </summary>
    private static RectTransform CardAround(Control control, ScrollView list)
    {
        var card = control.Rect;
        while (card.Parent is RectTransform above && above != list.Content) card = above;
        var (size, room) = (card.Size, list.Rect.Size);
        return size.X <= room.X && size.Y <= room.Y ? card : control.Rect;
    }

    /// <summary>Returns all controls that can be reached, by rows.</summary>
    private List<Control> Reachable()
    {
        var found = new List<Control>();
        foreach (var canvas in owner.Canvases) found.AddRange(canvas.Object.GetAllBelow<Control>().Where(control => !control.IsSkippedByKeys && IsReachable(control)));
        return [.. found.OrderByDescending(c => MathF.Round(Middle(c).Y / 40)).ThenBy(c => Middle(c).X)];
    }

    /// <summary>Whether the pointer could press the control, possibly after its list was scrolled: nothing covers or blocks it.</summary>
    private bool IsReachable(Control control)
    {
        if (!control.IsUsable || !control.CatchesPointer || control.Object.GetAbove<Canvas>() is not { } canvas) return false;
        return IsFree(control.Object.GetAbove<ScrollView>() ?? (Graphic)control, canvas);
    }

    private bool IsFree(Graphic shown, Canvas canvas)
    {
        for (var hit = owner.Find(Middle(shown) * canvas.Scale); hit != null; hit = hit.Parent)
            if (hit == shown.Object) return true;
        return false;
    }

    private static Area AreaOf(Graphic control) => new(Middle(control) - control.Rect.Size / 2, control.Rect.Size);

    private static Vector2 Middle(Graphic control)
    {
        var middle = control.Rect.ToWorldPoint(new(control.Rect.Area.Center, 0));
        return new(middle.X, middle.Y);
    }
}
