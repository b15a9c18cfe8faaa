using System.Numerics;
using SkiaSharp;
using Vantra.Gui;

namespace Vantra.Ui;

/// <summary>All canvases of a game: lays them out in the layout stage, passes them input, and draws them over everything else.</summary>
public sealed class UserInterface
{
    private readonly List<Canvas> _canvases = [];
    private readonly TreePainter _painter = new();
    private readonly GuiPass _tools = GuiPass.Current;

    private readonly PointerRouter _pointer;
    private readonly Navigation _navigation;

    public UserInterface()
    {
        _pointer = new(this);
        _navigation = new(this);
        GameLoop.Current.Register(FrameStage.Input, 10, TakeInput);
        GameLoop.Current.Register(FrameStage.Layout, 0, LayOut);
    }

    /// <summary>The interface of the game on this thread.</summary>
    public static UserInterface Current => GameLoop.Current.Part<UserInterface>();

    /// <summary>Grows whenever something on this thread's screens must be drawn again.</summary>
    [field: ThreadStatic] public static int Changes { get; internal set; }

    /// <summary>The one control that keys and gamepad act on.</summary>
    public Control? Selected { get; private set; }

    /// <summary>The control that was selected last, even if a press outside of all controls has cleared the selection.</summary>
    internal Control? LastSelected { get; private set; }

    /// <summary>Whether the selected control has a focus ring: after a key and while a gamepad is used, but not after the pointer.</summary>
    public bool ShowsFocus
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            Selected?.Rect.MarkPaint();
        }
    }

    /// <summary>Pixels that a press may move before it becomes a drag.</summary>
    public float DragThreshold { get => _pointer.DragThreshold; set => _pointer.DragThreshold = value; }

    /// <summary>Mask of the layers whose screens the window shows. A screen belongs to the layer of its root.</summary>
    public uint Layers
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changes++;
        }
    } = ~0u;

    /// <summary>Draws into a picture; set by the owner of the device.</summary>
    internal Action<RenderTarget, uint>? DrawsInto { get; set; }

    /// <summary>In the order in which they are drawn.</summary>
    internal IReadOnlyList<Canvas> Canvases => _canvases;

    /// <summary>Whether there is nothing to draw.</summary>
    internal bool IsEmpty => !_canvases.Exists(static canvas => canvas.Rect.Children.Any(static child => child.Object.ActiveSelf));

    internal List<ScrollView> Scrolled { get; } = [];
    internal List<Hotkey> Hotkeys { get; } = [];

    /// <summary>The open list, which gets all keys until it closes: the back key must not close the screen as well.</summary>
    internal DropDown? OpenList { get; set; }

    /// <summary>Draws all canvases over the existing picture.</summary>
    /// <param name="context">The context of the target; null for a surface in memory.</param>
    public void Draw(SKCanvas target, GRContext? context = null) => Draw(target, context, Layers);

    internal void Draw(SKCanvas target, GRContext? context, uint layers)
    {
        foreach (var canvas in _canvases) _painter.Draw(canvas, target, context, layers);
    }

    /// <summary>Reports how each visible text was drawn, and by which graphic.</summary>
    public void MeasureTexts(Action<DrawnText, Graphic> measured)
    {
        using var nowhere = new SKNoDrawCanvas((int)Window.Size.X, (int)Window.Size.Y);
        _painter.Measured = measured;
        Draw(nowhere);
        _painter.Measured = null;
    }

    /// <summary>Draws the screens on some layers, and nothing below them, into a picture of the window's size.</summary>
    public void DrawInto(RenderTarget picture, uint layers) => DrawsInto?.Invoke(picture, layers);

    public void Select(Control? control)
    {
        if (Selected == control) return;
        var before = Selected;
        Selected = control;
        if (before != null) before.IsSelected = false;
        if (control == null) return;
        LastSelected = control;
        control.IsSelected = true;
    }

    /// <summary>
    /// Selects a control instead of one that can no longer be pressed. Keys do not press it for a moment, because a quick second press was meant
    /// for the previous control; the pointer does.
    /// </summary>
    public void Replace(Control next)
    {
        if (!_navigation.IsClearedByPointer()) _navigation.IgnorePressesBriefly(next);
        Select(next);
    }

    /// <summary>Selects the control that the first press would activate, so that the player sees it before pressing.</summary>
    public void SelectMain() => Select(_navigation.FindMain());

    /// <summary>Returns the topmost object at a pixel of the window, from the lower left.</summary>
    /// <param name="onlyActive">Whether canvases and screens that take no presses are skipped.</param>
    public SceneObject? Find(Vector2 pixel, bool onlyActive = true) => HitTest.Find(_canvases, pixel, onlyActive).Object;

    /// <summary>Adds a canvas, or moves it to the position of its current order.</summary>
    internal void Place(Canvas canvas)
    {
        _canvases.Remove(canvas);
        var index = _canvases.FindIndex(other => other.Order > canvas.Order);
        _canvases.Insert(index < 0 ? _canvases.Count : index, canvas);
        canvas.FitTo(Window.Size);
    }

    internal void Remove(Canvas canvas) => _canvases.Remove(canvas);

    private void TakeInput()
    {
        if (Selected is InputField || OpenList != null || _tools.Typing != 0) Input.MuteKeys();
        foreach (ref readonly var e in Input.Events)
        {
            // An exception in one handler must not affect the next event: a lost release would leave the throttle down.
            try { Take(e); }
            catch (Exception error) { Log.Error(error, Selected); }
        }
        if (Input.PadInUse is not null) ShowsFocus = true; // also before the first press, and after one that a hotkey used
        _navigation.RepeatHeld();
        _navigation.ScrollText();
        _pointer.Refresh();
    }

    private void Take(in InputEvent e)
    {
        if (_tools.Take(e)) return;
        if (Selected is InputField field)
        {
            if (IsForText(e.Kind) && field.Take(e)) return;
            if (e is { Kind: InputKind.PadDown, PadButton: PadButton.South }) field.AskForKeyboard();
        }
        if (e.IsBack && (OpenList != null || Selected is InputField))
        {
            if (OpenList != null) OpenList.Close();
            else SelectMain(); // leaves the text field for the next control
            return;
        }
        if (IsTakenByHotkey(e)) return;
        if (_navigation.Take(e)) ShowsFocus = true;
        else if (e.Kind == InputKind.PointerDown) ShowsFocus = false;
        _pointer.Take(e);
    }

    private bool IsTakenByHotkey(in InputEvent e)
    {
        var isTaken = false;
        for (var i = Hotkeys.Count - 1; i >= 0; i--)
            if (i < Hotkeys.Count) isTaken |= Hotkeys[i].Take(e);
        return isTaken;
    }

    private static bool IsForText(InputKind kind) =>
        kind is InputKind.Text or InputKind.Composition or InputKind.KeyDown or InputKind.KeyUp;

    private void LayOut()
    {
        for (var i = 0; i < Scrolled.Count; i++) Scrolled[i].OnLayingOut();
        foreach (var canvas in _canvases)
        {
            canvas.FitTo(Window.Size);
            canvas.Rect.LayOut(force: false);
        }
        for (var i = 0; i < Scrolled.Count; i++) Scrolled[i].OnLaidOut();
    }
}
